export interface User {
  readonly id: number
  readonly firstName: string
  readonly lastName: string
}
