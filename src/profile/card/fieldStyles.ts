import { StyleSheet } from 'react-native';

import { C, T } from '@/ui/theme';

/** What the fields of the card share. */
export const field = StyleSheet.create({
  divided: { borderTopWidth: 1, borderTopColor: C.brd },
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 4,
  },
  pressed: { opacity: 0.7 },
  input: {
    ...T.text.h2,
    color: C.text,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: T.radius.sm,
    borderWidth: 1,
    borderColor: C.acc,
    backgroundColor: C.inputOn,
    outlineWidth: 0,
  },
  wrong: { borderColor: C.red },
});
