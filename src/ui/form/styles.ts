import { StyleSheet } from 'react-native';

import { C, T, tone } from '@/ui/theme';

const pinned = { flexDirection: 'row', alignItems: 'center' } as const;
const input = {
  backgroundColor: C.bg,
  borderWidth: 1,
  borderColor: C.brd2,
  borderRadius: T.radius.sm,
  padding: 12,
  marginBottom: 11,
  color: C.text,
  fontSize: 14,
} as const;
const bottomLine = { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: C.brd } as const;

/** The looks of every form. Screens use its keys directly and build their own sheets on top of it. */
export const fk = StyleSheet.create({
  root: { flex: 1, backgroundColor: C.bg },

  header: { ...pinned, justifyContent: 'space-between', gap: 6, paddingHorizontal: 12, minHeight: 52 },
  backTxt: { color: C.mu, fontSize: 14, fontWeight: '600', minWidth: 64 },
  headerCenter: { ...pinned, gap: 6, flexShrink: 1 },
  headerTitle: { color: C.text, fontSize: 17, fontWeight: '800', flexShrink: 1 },

  anchors: { flexDirection: 'row', gap: 8, paddingHorizontal: 14, paddingBottom: 10, ...bottomLine },
  anchorsScroll: { flexGrow: 0, ...bottomLine },
  anchorsContent: { gap: 7, paddingHorizontal: 14, paddingBottom: 10 },
  anchor: {
    ...pinned,
    justifyContent: 'center',
    gap: 5,
    paddingHorizontal: 8,
    paddingVertical: 11,
    borderRadius: T.radius.sm,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
  },
  anchorTick: {
    width: 14,
    height: 14,
    borderRadius: 7,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: C.bg3,
  },
  anchorTxt: {
    color: C.mu,
    fontSize: 10.5,
    fontWeight: '700',
    textTransform: 'uppercase',
    letterSpacing: 0.3,
    flexShrink: 1,
  },

  card: {
    backgroundColor: C.bg2,
    borderRadius: T.radius.lg,
    borderWidth: 1,
    borderColor: C.brd,
    padding: 14,
    marginBottom: 12,
  },
  cardHead: { ...pinned, gap: 7, marginBottom: 12 },
  cardTitle: { flex: 1, color: C.mu, fontSize: 12, fontWeight: '700', letterSpacing: 1 },
  qmark: {
    width: 22,
    height: 22,
    borderRadius: T.radius.pill,
    borderWidth: 1,
    borderColor: C.brd2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  qmarkTxt: { color: C.mu, fontSize: 11, fontWeight: '800' },

  label: {
    color: C.mu,
    fontSize: 11,
    fontWeight: '700',
    textTransform: 'uppercase',
    letterSpacing: 0.6,
    marginBottom: 6,
  },
  labelSm: { color: C.mu, fontSize: 10, fontWeight: '700', marginBottom: 4 },

  inp: input,
  inpSm: { ...input, paddingHorizontal: 9, paddingVertical: 10, fontSize: 13.5, marginBottom: 9 },
  inpTall: { height: 90, textAlignVertical: 'top' },
  inpErr: { borderColor: C.red },

  rowBetween: { ...pinned, justifyContent: 'space-between' },
  row2: { flexDirection: 'row', gap: 9 },
  valTxt: { flexShrink: 1, color: C.text, fontSize: 14, fontWeight: '500' },
  placeholder: { flexShrink: 1, color: C.mu2, fontSize: 14 },
  hint: { color: C.mu, fontSize: 12.5, lineHeight: 18, marginBottom: 10 },
  note: { color: C.mu, fontSize: 11.5, lineHeight: 16, marginTop: 2 },

  addLine: { ...pinned, gap: 5, marginVertical: 2 },
  addLineTxt: { color: C.mu, fontSize: 13, fontWeight: '600' },

  mapRow: {
    ...pinned,
    gap: 10,
    backgroundColor: C.bg,
    borderWidth: 1,
    borderColor: C.brd2,
    borderRadius: T.radius.sm,
    padding: 12,
    marginBottom: 10,
  },
  mapTxt: { color: C.mu2, fontSize: 13.5 },
  mapTxtOn: { color: C.text, fontSize: 13.5, fontWeight: '600' },
  mapSub: { color: C.mu, fontSize: 11, marginTop: 1 },
  optBadge: { borderWidth: 1, borderColor: C.brd, borderRadius: 6, paddingHorizontal: 6, paddingVertical: 2 },
  optBadgeTxt: { color: C.mu2, fontSize: 10, fontWeight: '700' },

  chips: { ...pinned, flexWrap: 'wrap', gap: 7, marginBottom: 11 },
  chip: {
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: T.radius.sm,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg,
  },
  chipTxt: { color: C.mu, fontSize: 12.5, fontWeight: '600' },

  switchRow: {
    ...pinned,
    gap: 10,
    backgroundColor: C.bg,
    borderRadius: T.radius.sm,
    borderWidth: 1,
    borderColor: C.brd2,
    padding: 12,
    marginBottom: 11,
  },
  switchTxt: { color: C.text, fontSize: 13.5, fontWeight: '600' },
  switchSub: { color: C.mu, fontSize: 11, marginTop: 2 },

  footer: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    padding: 14,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: C.brd,
    backgroundColor: tone('rgba(14,15,18,0.94)', 'rgba(255,255,255,0.94)'),
  },
  footerRow: { flexDirection: 'row', gap: 9 },

  cta: {
    borderRadius: T.radius.md,
    paddingVertical: 11,
    minHeight: 54,
    alignItems: 'center',
    justifyContent: 'center',
  },
  ctaTxt: { color: C.onAcc, fontSize: 15, fontWeight: '800', letterSpacing: 0.3 },
  ctaSub: { color: C.onAcc, opacity: 0.75, fontSize: 11, fontWeight: '600', marginTop: 2 },
  secondary: {
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg2,
    minHeight: 54,
    alignItems: 'center',
    justifyContent: 'center',
  },
  secondaryTxt: { color: C.text, fontSize: 14, fontWeight: '700' },

  sheetDone: { borderRadius: T.radius.md, paddingVertical: 13, alignItems: 'center', marginTop: 18 },
  sheetDoneTxt: { fontSize: 14.5, fontWeight: '800' },
  hintRow: { flexDirection: 'row', gap: 11, marginBottom: 13 },
  hintIcon: {
    width: 30,
    height: 30,
    borderRadius: T.radius.sm,
    alignItems: 'center',
    justifyContent: 'center',
  },
  hintTxt: { flex: 1, color: C.mu, fontSize: 13, lineHeight: 18.5 },

  docRow: {
    ...pinned,
    gap: 11,
    borderWidth: 1,
    borderColor: C.brd2,
    borderRadius: 10,
    padding: 12,
    marginBottom: 8,
  },
  docTxt: { flex: 1, color: C.mu, fontSize: 13.5, fontWeight: '600' },

  extraRow: { ...pinned, gap: 8, marginBottom: 8 },
  addBtn: { width: 40, height: 38, borderRadius: 9, alignItems: 'center', justifyContent: 'center' },

  errRow: { flexDirection: 'row', alignItems: 'flex-start', gap: 5, marginTop: -6, marginBottom: 10 },
  errTxt: { flex: 1, color: C.red, fontSize: 12, lineHeight: 16, fontWeight: '600' },
});
