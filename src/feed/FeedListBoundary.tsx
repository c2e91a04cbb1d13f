/*
 * Replaces its children with a message when one of them throws while rendering, and tries them
 * again at the press of a button.
 */
import { Component, type ReactNode } from 'react';

import { Button } from '@/ui/controls/Button';
import { Column } from '@/ui/layout';
import { LuxEmpty } from '@/ui/lux';

/** One odd post must not take the app's first screen with it. */
export class FeedListBoundary extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false };

  /**
   * React applies this before it renders again, so the message shows instead of the children that
   * threw.
   */
  static getDerivedStateFromError = () => ({ failed: true });

  override componentDidCatch(error: Error) {
    console.warn('Лента: список упал —', error?.message);
  }

  override render() {
    if (!this.state.failed) return this.props.children;
    // If the cause is still there, the children throw again and the message returns.
    const again = () => this.setState({ failed: false });
    return (
      <Column grow style={{ justifyContent: 'center', paddingBottom: 100 }}>
        <LuxEmpty
          icon="warning-outline"
          title="Лента не отрисовалась"
          action={<Button label="Повторить" icon="refresh" onPress={again} style={{ marginTop: 16 }} />}
        />
      </Column>
    );
  }
}
