import { CloseIcon, SearchIcon } from '../../../design/icons'
import styles from './SearchTextField.module.css'

interface SearchTextFieldProps {
  text: string
  onChanged: (text: string) => void
}

/** Looks for somebody by name. */
export const SearchTextField = ({ text, onChanged }: SearchTextFieldProps) => (
  <div className={styles.field}>
    <SearchIcon />
    <input
      value={text}
      placeholder="Search Name"
      aria-label="Search Name"
      autoComplete="off"
      enterKeyHint="search"
      onChange={({ target }) => onChanged(target.value)}
      onClick={({ currentTarget }) => currentTarget.select()}
    />
    {text && (
      <button type="button" aria-label="Clear" onClick={() => onChanged('')}>
        <CloseIcon />
      </button>
    )}
  </div>
)
