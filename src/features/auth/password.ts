/** What is wrong with a new password; nothing when it will do. */
export function passwordValid(password: string): string | undefined {
  if (!password.trim()) return 'Missing value'
  if (/password/i.test(password)) return 'Password cannot contain the word "password"'
  if (password.length < 8) return 'Password must be at least 8 characters long'
  if (!/[A-Z]/.test(password)) return 'Password must contain at least one uppercase letter'
  if (!/[0-9]/.test(password)) return 'Password must contain at least one number'
  if (password.includes(' ')) return 'Password must not contain spaces'
}
