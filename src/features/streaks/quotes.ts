interface QuoteTextOptions {
  readonly texts: readonly string[]
  /** Facts for the framed box; without any there is none. */
  readonly frameTexts: readonly string[]
}

/** The texts for a streak of so many days. */
export function streakQuoteOptions(count: number): QuoteTextOptions {
  if (count === 1)
    return {
      texts: ['The hardest part is starting. Way to go!'],
      frameTexts: ['What counts? Any workout or wellness check-in keeps your streak alive!'],
    }
  if (count === 2 || count === 3)
    return {
      texts: [
        'Most people quit after one day. You’re already ahead!',
        'You came back! That’s the difference between wanting and achieving.',
        'You showed up today. That’s what champions do!',
      ],
      frameTexts: [
        'Consistency beats intensity. Coming back today is building your habit muscle!',
        'Habits aren’t built in a day, but they are built one day at a time!',
        'Small actions repeated consistently create massive results over time!',
      ],
    }
  if (count >= 4 && count <= 6)
    return {
      texts: [
        'You’re becoming someone who just shows up! No excuses.',
        `${count} days in a row! The momentum is real and it’s building.`,
        `${count} days in and you’re just getting started!`,
        'This level of consistency sets you apart. Keep it up!',
      ],
      frameTexts: [
        'Momentum is the most powerful force in habit formation. You have it!',
        'Early wins create the momentum that carries you through tough days!',
        'Most people quit by day 3. You’re already in rare company!',
      ],
    }
  if (count === 7)
    return {
      texts: [
        'Research shows it takes 21 days to form a habit. You’re 1/3 of the way there!',
        'One week proves this isn’t luck or motivation. It’s commitment!',
        'Most habits that stick start with making it through the first week!',
      ],
      frameTexts: [],
    }
  return {
    texts: [
      'You’re on a roll. Nothing can stop you now!',
      'This is what commitment looks like in action!',
      'You’re becoming someone others can look up to!',
      'Day after day, you choose to keep going!',
      'You’re unstoppable when you put your mind to it!',
      'This streak is proof of your dedication!',
      'You’ve turned showing up into an art form!',
      'Every day you’re getting stronger and more consistent!',
    ],
    frameTexts: [
      'You’re building the type of consistency that creates lasting change!',
      'Consistency beats perfection every single time!',
      'The people who succeed are simply the ones who don’t stop!',
      'Every day you come back makes the next day easier to show up!',
      'Your ability to keep going is what transforms goals into reality!',
      'Persistent action creates results that motivation alone never could!',
    ],
  }
}
