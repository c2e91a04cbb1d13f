import { StyleSheet } from 'react-native';

import { C, ink, T } from '@/ui/theme';

/** The frame that the pages of all events share. */
export const es = StyleSheet.create({
  root: { flex: 1, backgroundColor: C.bg },
  errBtn: { paddingHorizontal: 18, paddingVertical: 10, borderRadius: T.radius.md, backgroundColor: C.bg3 },
  section: { padding: 16, borderBottomWidth: 1, borderBottomColor: C.brd },
  sectionTitle: { ...T.text.label, color: C.mu, marginBottom: 10 },
  desc: { ...T.text.body, color: C.mu },
  footer: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    padding: 16,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: C.brd2,
    backgroundColor: C.bg,
  },
  regBtn: {
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: C.acc,
  },
  regBtnTxt: { ...T.text.h1, color: '#ffffff' },
  fillCount: { ...T.text.h2, ...T.text.num, color: C.text },
  fillBarBig: { height: 6, borderRadius: 3, overflow: 'hidden', backgroundColor: ink(0.1) },
  fillFill: { height: 6, borderRadius: 3, backgroundColor: C.acc },
});
