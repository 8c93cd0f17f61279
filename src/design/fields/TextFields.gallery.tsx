import { useState } from 'react'
import { HXButton } from '../buttons/HXButton'
import { Sample } from '../gallery/Sample'
import { CloseIcon, LinkIcon, SearchIcon } from '../icons'
import { HXEmailField } from './HXEmailField'
import { HXPasswordField } from './HXPasswordField'
import { HXPhoneField } from './HXPhoneField'
import { HXTextField, type HXTextFieldProps } from './HXTextField'
import { HXTextFieldTitled, type HXTextFieldTitledProps } from './HXTextFieldTitled'

const Plain = ({ start = '', ...field }: Omit<HXTextFieldProps, 'value'> & { start?: string }) => {
  const [text, setText] = useState(start)
  return (
    <HXTextField
      {...field}
      value={text}
      onChanged={setText}
      onSuffixIconPressed={field.onSuffixIconPressed && (() => setText(''))}
    />
  )
}

const Titled = ({ start = '', ...field }: Omit<HXTextFieldTitledProps, 'value'> & { start?: string }) => {
  const [text, setText] = useState(start)
  return <HXTextFieldTitled {...field} value={text} onChanged={setText} />
}

const nothing = () => {}

export default function TextFields() {
  const [email, setEmail] = useState('')
  const [phone, setPhone] = useState('')
  const [password, setPassword] = useState('')
  const [isSent, setSent] = useState(false)
  return (
    <>
      <Sample name="A form" width={360}>
        <form
          style={{ display: 'grid', gap: 16, width: '100%' }}
          onSubmit={(event) => {
            event.preventDefault()
            setSent(true)
          }}
        >
          <HXEmailField label="Email" value={email} onChanged={setEmail} />
          <HXPhoneField label="Phone" value={phone} onChanged={setPhone} />
          <HXPasswordField
            label="Password"
            autoComplete="new-password"
            enterKeyHint="go"
            value={password}
            onChanged={setPassword}
            validator={(text) => (text.length < 8 ? 'Password must have at least 8 characters' : undefined)}
          />
          <HXButton type="secondary" label={isSent ? 'Sent' : 'Send'} submits />
        </form>
      </Sample>
      <Sample name="Labels inside" width={360}>
        <Plain label="Team name" />
        <Plain label="Team name" start="Harbour Rowing Club" />
        <Plain label="Team name" hint="Harbour Rowing Club" />
        <Plain
          aria-label="Search"
          hint="Search"
          prefixIcon={SearchIcon}
          suffixIcon={CloseIcon}
          suffixLabel="Clear"
          onSuffixIconPressed={nothing}
        />
      </Sample>
      <Sample name="Titles" width={360}>
        <Titled
          title="Nickname"
          isOptional
          hint="What your crew calls you"
          infoTitle="Nicknames"
          infoText="Your team sees it in place of your first name."
        />
        <Titled title="Website" titleIcon={LinkIcon} start="https://example.com" />
        <Titled title="Team code" readOnly start="HARBOUR" />
        <Titled title="Team code" enabled={false} start="HARBOUR" />
        <Titled title="About" minLines={3} maxLines={6} maxLength={200} hint="Tell the team about yourself" />
      </Sample>
    </>
  )
}
