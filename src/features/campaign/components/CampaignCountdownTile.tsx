import { format } from 'date-fns'
import { useState } from 'react'
import { HXConfetti } from '../../../design/effects/HXConfetti'
import { ClockIcon } from '../../../design/icons'
import { ordinal } from '../../../lib/numbers'
import { useAppServices } from '../../../store/hooks'
import type { Campaign } from '../campaign'
import { countdownParts } from '../countdown'
import { useUntil } from '../useUntil'
import styles from './CampaignCountdownTile.module.css'

/** Looks forward to a campaign, and celebrates its start. */
export function CampaignCountdownTile({ campaign, onEnd }: { campaign: Campaign; onEnd: () => void }) {
  const [hasStarted, setStarted] = useState(false)
  const { browser } = useAppServices()
  const { name, emoji, start, websiteUrl } = campaign
  return (
    <section className={styles.tile}>
      <div className={styles.confetti}>
        <HXConfetti
          trigger={hasStarted}
          maxPower={20}
          angleFrom={Math.PI / 12}
          angleTo={-1}
          onComplete={onEnd}
        />
        <HXConfetti trigger={hasStarted} maxPower={-20} angleFrom={0} angleTo={1} />
      </div>
      <header className={styles.header}>
        <h2 className={styles.title}>
          {emoji} Countdown to {name}
        </h2>
        <p>
          Compete in squads. Earn points. Win the off-season. Challenge starts{' '}
          <strong>
            {format(start, 'MMMM')} {ordinal(new Date(start).getDate())}!
          </strong>
          {websiteUrl && (
            <>
              {'  '}
              <button type="button" className={styles.link} onClick={() => void browser.open(websiteUrl)}>
                Learn More
              </button>
            </>
          )}
        </p>
      </header>
      <CountdownTimerSection until={start} onEnd={() => setStarted(true)} />
    </section>
  )
}

function CountdownTimerSection({ until, onEnd }: { until: number; onEnd: () => void }) {
  const parts = useUntil(until, (time) => countdownParts(until - time), onEnd)
  return (
    <div className={styles.timer}>
      <h3 className={styles.caption}>
        <ClockIcon />
        CHALLENGE STARTS IN
      </h3>
      <dl className={styles.parts}>
        {Object.entries(parts).map(([label, value]) => (
          <div key={label} className={styles.part}>
            <dt>{label}</dt>
            <dd className={styles.value}>{value}</dd>
          </div>
        ))}
      </dl>
    </div>
  )
}
