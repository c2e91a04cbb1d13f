import { StyleSheet, Text } from 'react-native';

import { useFreshTimes } from '@/core/load/renewed';
import { formatDate } from '@/core/time/dates';
import { DISPLAY_FONT, useDisplayFont } from '@/ui/displayFont';
import { Column } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

function today(): string {
  const text = formatDate(Date.now(), { weekday: 'long', day: 'numeric', month: 'long' });
  return text.charAt(0).toUpperCase() + text.slice(1);
}

export function FeedTitle() {
  const hasFont = useDisplayFont();
  useFreshTimes();
  return (
    <Column grow gap={0}>
      <Text
        role="heading"
        aria-label="Лента OSTRA.VELUND"
        allowFontScaling={false}
        style={[styles.wordmark, hasFont ? styles.display : styles.plain]}
      >
        OSTRA<Text style={{ color: C.acc }}>.VELUND</Text>
      </Text>
      <Txt kind="caption" color={C.mu2} lines={1}>
        {today()}
      </Txt>
    </Column>
  );
}

const styles = StyleSheet.create({
  wordmark: { fontSize: 21, lineHeight: 26, color: C.text },
  plain: { fontWeight: '900', letterSpacing: 1.5 },
  display: { fontFamily: DISPLAY_FONT, letterSpacing: 0.5 },
});
