import {Component, type ReactNode, Suspense} from 'react'

type ApartProps = {
  children: ReactNode
  /** Closes what can't be shown, and says so to whoever waits for it. */
  onFailure?: () => void
}

/**
 * Holds something that lies above the screens: they neither wait for its code nor fail with it. After a failure it stays
 * empty until it gets another `key`.
 */
export class Apart extends Component<ApartProps, {hasFailed: boolean}> {
  state = {hasFailed: false}

  static getDerivedStateFromError() {
    return {hasFailed: true}
  }

  componentDidCatch(error: Error) {
    console.error('[above] failed', error)
    this.props.onFailure?.()
  }

  render() {
    return !this.state.hasFailed && <Suspense fallback={null}>{this.props.children}</Suspense>
  }
}
