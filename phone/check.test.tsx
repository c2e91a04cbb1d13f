/*
 * Plants small screens with a known fault, or with none, and compares what the phone's fault
 * finders say of them. `open` launches the app at a route made for the screen; the time that
 * passes there gathers faults in one shared set, which takeFaults hands over and empties. A test
 * that expects faults has to take them before it ends, or the afterEach of onThePhone fails it.
 * Keyboard faults are looked for only by lookAtRest.
 */
import { LegendList } from '@legendapp/list/react-native';
import { type ComponentType, useState } from 'react';
import { ActivityIndicator, ScrollView, Text, TextInput, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';

import { Pressable } from '@/platform/screen/Pressable';
import { KeyboardPad } from '@/ui/keyboard';
import { Column, Row } from '@/ui/layout';
import { Txt } from '@/ui/Txt';

import { kill, launch, lookAtRest, onThePhone, takeFaults } from './app';
import { isDeadEnd } from './faults/deadEnd';
import { BARS } from './phone';
import { walk } from './steps';

// Does the check see what it is there for?

onThePhone();
/**
 * The padding keeps the planted texts from being reported under the upper bar as well. With flex:
 * 1 the wrapper fills the height, so that a view placed by `bottom` lands at the window's lower
 * end.
 */
const open = (Screen: ComponentType) =>
  launch('/planted', {
    './planted.tsx': () => (
      <View style={{ flex: 1, paddingTop: BARS.top }}>
        <Screen />
      </View>
    ),
  });

const plain = (scale: number) => scale * 2;
const styled = (style: object) => <View style={style as ViewStyle} />;
const under = (gesture: ReturnType<typeof Gesture.Pan>) => (
  <GestureDetector gesture={gesture}>
    <View />
  </GestureDetector>
);

/** In a column its texts shrink, as those of the app never do. */
const box = (style: ViewStyle, ...texts: string[]) => (
  <View style={[{ overflow: 'hidden' }, style]}>
    {texts.map((text) => (
      <Text key={text} style={{ lineHeight: 20, flexShrink: style.flexDirection ? 0 : 1 }}>
        {text}
      </Text>
    ))}
  </View>
);

/**
 * Worklets are recognised by a callback's place in a chain that begins with Gesture.Pan(). Here
 * the chain begins at a variable, so onUpdate gets a plain function.
 */
function SplitChain() {
  const pan = Gesture.Pan();
  return under(pan.onUpdate(() => {}));
}

// In the height rows a line is 20 high: two lines need 40 and get 30, which is beyond the slack of
// 1.5. The single line fits, but is told of because it can shrink in a column.
test.each<[string, ComponentType, RegExp]>([
  ['a bare string in a View', () => <View>{0}</View>, /"0" stands outside Text/],
  ['a 100vw', () => styled({ width: '100vw' }), /width: 100vw/],
  ['a style of the browser', () => styled({ whiteSpace: 'nowrap' }), /whiteSpace/],
  ['a colour that is none', () => styled({ borderColor: 'var(--line)' }), /borderColor/],
  ['a split gesture chain', SplitChain, /callbacks are no worklets/],
  [
    'a worklet that calls a plain function',
    () => under(Gesture.Pan().onUpdate(({ x }) => void plain(x))),
    /calls plain, which is no worklet/,
  ],
  ['a word broken in the middle', () => box({ width: 60 }, 'Предварительно'), /broken within Предварительно/],
  ['a text without room for its lines', () => box({ height: 30 }, 'Две\nстроки'), /has 30 of the \d+/],
  ['a text that would be cut if it were longer', () => box({ height: 30 }, 'Имя'), /becomes lower than its/],
  [
    'a row that is wider than its card',
    () => box({ flexDirection: 'row', width: 60 }, 'Раз', 'Два', 'Три'),
    /reaches \d+ beyond its end[^]*"Три" is cut off at the side/,
  ],
  [
    'a text that its neighbours leave nothing',
    () => (
      <View style={{ flexDirection: 'row', width: 60 }}>
        <Text numberOfLines={1} style={{ flexShrink: 1 }}>
          Имя
        </Text>
        <View style={{ width: 60 }} />
      </View>
    ),
    /"Имя" has no room at all/,
  ],
  [
    "a text under the system's bar",
    () => <Text style={{ position: 'absolute', bottom: 8 }}>© Карта</Text>,
    /"© Карта" lies under the system's bar/,
  ],
  // eslint-disable-next-line react/jsx-key
  ['a warning', () => <View>{[<View />]}</View>, /unique "key"/],
])('%s is a fault', async (_, Screen, fault) => {
  await open(Screen);
  // Joined, since a planted screen may cause more than one fault; the pattern has to match
  // somewhere among them.
  expect(takeFaults().join('\n')).toMatch(fault);
});

test('a field below the keyboard is a fault, unless what scrolls ends above it', async () => {
  const low = <TextInput aria-label="Подпись" style={{ marginTop: 700 }} />;
  await open(() => <ScrollView>{low}</ScrollView>);
  await lookAtRest();
  expect(takeFaults()).toEqual([expect.stringContaining('the keyboard covers the field "Подпись"')]);
  await kill();
  // The field starts as low as before. coveredIn asks for both the field and the end of what
  // scrolls to lie below the keyboard's edge, so it is enough that the pad makes the ScrollView
  // end higher.
  await open(() => (
    <>
      <ScrollView>{low}</ScrollView>
      <KeyboardPad />
    </>
  ));
  await lookAtRest();
  expect(takeFaults()).toEqual([]);
});

test('a text of the app becomes narrower in a row, and nowhere lower than its lines', async () => {
  const name = <Txt>{'Подъёмы и брёвна\nс Мариной'}</Txt>;
  // Takes 200 of the 300 and does not shrink, so the name has to do with 100 at most, or the row
  // reaches beyond its end.
  const beside = <View style={{ width: 200 }} />;
  await open(() => (
    <>
      <Row style={{ width: 300 }}>
        {name}
        {beside}
      </Row>
      <Row>
        <Column style={{ height: 60 }}>
          {name}
          {name}
        </Column>
      </Row>
      <Pressable style={{ flexDirection: 'row', width: 300 }}>
        {name}
        {beside}
      </Pressable>
      <Pressable style={{ height: 60 }}>
        {name}
        {name}
      </Pressable>
    </>
  ));
  expect(takeFaults()).toEqual([]);
});

test('what a press draws is looked at as well', async () => {
  await open(function Folded() {
    const [isOpen, setOpen] = useState(false);
    return (
      <View>
        <Text onPress={() => setOpen(true)}>Открыть</Text>
        {isOpen ? <View>{0}</View> : null}
      </View>
    );
  });
  // The 0 is drawn only now, after the launch has been looked at; `pass` also counts a drawing
  // made before its step.
  await walk({ press: 'Открыть' });
  expect(takeFaults().join('\n')).toMatch(/"0" stands outside Text/);
});

// A way back is looked for first: the third screen spins and has no words, yet its label "Назад"
// already settles the answer as false.
test.each([
  [true, 'nothing', null],
  [true, 'a spinner', [<Text key="1">Гараж</Text>, <ActivityIndicator key="2" />]],
  [false, 'a spinner and a way back', [<View key="1" aria-label="Назад" />, <ActivityIndicator key="2" />]],
])('a dead end: %s for %s', async (isOne, _, shown) => {
  await open(() => <View>{shown}</View>);
  expect(isDeadEnd()).toBe(isOne);
});

test('a virtual list draws its rows', async () => {
  const rows = Array.from({ length: 200 }, (_, i) => `Строка ${i + 1}`);
  await open(() => (
    <LegendList
      data={rows}
      keyExtractor={String}
      recycleItems
      renderItem={({ item }) => <Text style={{ height: 60 }}>{item}</Text>}
    />
  ));
  // Rows are 60 high, so the tenth ends 600 down the list. A list that never learnt its size would
  // not get that far.
  await walk({ see: 'Строка 1' }, { see: 'Строка 10' });
});
