import { StyleSheet } from 'react-native';

import { useGoBack } from '@/core/links/goBack';
import { Button } from '@/ui/controls/Button';
import { Column } from '@/ui/layout';
import { Screen } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

export const LoadingView = ({ accent }: { accent: string }) => (
  <Screen bare>
    <Column grow style={styles.middle}>
      <Spinner size="large" color={accent} />
    </Column>
  </Screen>
);

type ErrorViewProps = { error: string; onRetry?: () => void; accent?: string };

export const ErrorView = ({ error, onRetry, accent }: ErrorViewProps) => (
  <Screen bare>
    <Column grow gap={12} style={styles.middle}>
      <Txt role="alert" aria-live="polite" kind="h2" center color={C.accTxt}>
        {error}
      </Txt>
      {onRetry ? <Button label="Повторить" color={accent} onPress={onRetry} /> : null}
      <Button look="link" color={C.mu} label="← Назад" spoken="Назад" onPress={useGoBack()} />
    </Column>
  </Screen>
);

const styles = StyleSheet.create({ middle: { alignItems: 'center', justifyContent: 'center', padding: 32 } });
