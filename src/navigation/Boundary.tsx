import { Component, type ReactNode } from 'react'

interface BoundaryProps {
  /** Stands in for what couldn't be drawn. */
  readonly failed: ReactNode
  readonly children: ReactNode
}

/** An error in here leaves everything around it alone. */
export class Boundary extends Component<BoundaryProps> {
  override state = { hasFailed: false }

  static getDerivedStateFromError = () => ({ hasFailed: true })

  override render() {
    return this.state.hasFailed ? this.props.failed : this.props.children
  }
}
