import { Component, type ReactNode } from 'react';

import { goToTab } from '@/core/links/goBack';
import { crashReports } from '@/platform/device/crashReports';

import { DeadEnd } from './DeadEnd';

const RETRY_MS = 300;

/** A screen that cannot be drawn ends neither the app nor the recording: it alone is replaced. */
export class ScreenBoundary extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false };
  static getDerivedStateFromError = () => ({ failed: true });

  override componentDidCatch(error: unknown): void {
    crashReports?.crash(error);
  }

  private goHome = () => {
    goToTab();
    // The way home may lead to this very screen, the tabs: they are tried again.
    setTimeout(() => this.setState({ failed: false }), RETRY_MS);
  };

  override render() {
    if (!this.state.failed) return this.props.children;
    return (
      <DeadEnd
        title="Экран не открылся"
        text="Мы уже знаем об ошибке. Запись поездки, если она шла, продолжается."
        onHome={this.goHome}
      />
    );
  }
}
