/*
 * Feeds one map component with made-up data and shows one of nine setups, chosen from a strip of
 * names above it. `way` generates the tracks, and everything else is placed either at a point of
 * the ride or at an offset from `MIDDLE`. The sample data is built once on import and in order,
 * since the checkpoints read `RIDE` and the trails need `around`. `Following` and `Choosing` add
 * the moving parts: a timer that walks along a track, and a point picked by pressing.
 */
import { useEffect, useMemo, useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

import OstraMap from '@/maps/view/OstraMap';
import {
  type LivePosition,
  type MapLine,
  type MapMarker,
  type MapPoint,
  type MapSpotBadge,
} from '@/maps/view/types';
import { Pressable } from '@/platform/screen/Pressable';
import { ActionSheetHost, showToast } from '@/ui/sheets';
import { C, T } from '@/ui/theme';

const MIDDLE = { lat: 55.13, lng: 59.99 };

/** A winding way over the hills, a point every 10 m or so. */
function way(points: number, turn = 0, from = MIDDLE): MapPoint[] {
  // Copied into local variables that are then summed up step by step, so the object passed as
  // `from` is not changed.
  let { lat, lng } = from;
  return Array.from({ length: points }, (_, i) => {
    // A course in radians with 0 as north. A quick wave of 0.9 repeats about every 258 points and
    // a slow one of 1.6 about every 1194, so the way never turns more than 2.5 away from `turn`.
    const course = turn + Math.sin(i / 41) * 0.9 + Math.sin(i / 190) * 1.6;
    // The step is taken before the point is returned, so the first point already lies one step
    // from `from`.
    lat += 9e-5 * Math.cos(course);
    // A degree of longitude is shorter than one of latitude here, by a factor of about 0.57 at 55°
    // north. The larger number makes up for that, so a step is about 10 m in any direction.
    lng += 1.6e-4 * Math.sin(course);
    // Height swings around 420 and stays between 190 and 650.
    return { lat, lng, ele: 420 + 160 * Math.sin(i / 130) + 70 * Math.sin(i / 37) };
  });
}

/**
 * Points 330 and 560 carry the break marks, and the others have null. The filter below drops 251
 * to 329 and 531 to 559, that is 79 and 29 points, so 792 of 900 remain and each marked point is
 * the first one after its gap.
 */
const RIDE = way(900).map((point, i) => ({
  ...point,
  brk: i === 330 ? ('lost' as const) : i === 560 ? ('pause' as const) : null,
}));
// What was ridden between the breaks is not in the track.
const TRACK = RIDE.filter((_, i) => !(i > 250 && i < 330) && !(i > 530 && i < 560));
/**
 * Counts along `RIDE` and not `TRACK`, where indexes shift after the first gap: `TRACK[440]` is
 * point 519 of the ride. Valid values are 0 to 899. Only the position is copied, so height and
 * break marks don't leak into the markers.
 */
const at = (i: number) => ({ lat: RIDE[i]!.lat, lng: RIDE[i]!.lng });

const CHECKPOINTS: MapMarker[] = [
  { id: 1, type: 'START', name: 'Старт', ...at(0) },
  { id: 2, type: 'CP', name: 'КП 1, брод', order: 1, marshalName: 'Игорь Лапин', ...at(210) },
  { id: 3, type: 'CP', name: 'КП 2, перевал', order: 2, classColor: '#a855f7', ...at(440) },
  { id: 4, type: 'EVENT', name: 'Мастерская', icon: 'build', classColor: '#ad7b00', ...at(650) },
  { id: 5, type: 'FINISH', name: 'Финиш', ...at(899) },
];

/**
 * Offsets are in thousandths of a degree: `around(6, -16)` gives 55.136, 59.974.
 */
const around = (lat: number, lng: number) => ({ lat: MIDDLE.lat + lat / 1000, lng: MIDDLE.lng + lng / 1000 });
/**
 * Positions come from two lists of offsets matched by index at the end. A rider added without a
 * number in both would get NaN coordinates.
 */
const RIDERS: LivePosition[] = [
  {
    subject_id: 1,
    rider_name: 'Анна Котова',
    start_number: 12,
    mv: 1,
    speed: 9.4,
    age_sec: 4,
    app_state: 'active',
  },
  { subject_id: 2, rider_name: 'Пётр Ильич', mv: 0, stop_min: 7, age_sec: 20 },
  { subject_id: 3, rider_name: 'Марат Галиев', online: false, mv: 1, age_sec: 1260 },
  { subject_id: 4, rider_name: 'Лев', online: false, mv: 0, age_sec: 400 },
  { subject_id: 5, rider_name: 'Соня Белова', age_sec: 12 },
].map((rider, i) => ({ ...rider, ...around([6, -8, -2, 9, -14][i]!, [-16, -12, 12, 20, 4][i]!) }));

/**
 * The SVG has to be encoded, because a bare `#` from its colours would start a URL fragment and
 * cut the picture off.
 */
const FOREST = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path fill="#8fb7d6" d="M0 0h9v9H0z"/><path fill="#24502f" d="M0 9l2-5 2 4 2-6 3 7z"/></svg>',
)}`;
/**
 * The entries differ in which fields they fill, but all have an id, a name and a position. The
 * name is what a press on the map shows in a toast.
 */
const BADGES: MapSpotBadge[] = [
  { id: 1, sq: 'count', name: 'Увалы', count: 24, group: [], ...around(24, -30) },
  { id: 2, sq: 'count', name: 'Каменный пояс', count: 128, group: [], ...around(25, 18) },
  { id: 3, sq: 'num', name: '5 баз', count: 5, color: C.gold, ...around(8, -36) },
  {
    id: 4,
    sq: 'icon',
    icon: 'motorbike',
    name: 'Прокат «Гараж 74»',
    color: C.gold,
    corners: [
      { key: 'lodging', color: '#8b5cf6' },
      { key: 'service', color: '#0ea5e9' },
      { key: 'guide', color: '#16a34a' },
      { key: 'base', color: C.gold },
    ],
    ...around(8, -6),
  },
  {
    id: 5,
    sq: 'event',
    icon: 'flag',
    name: 'Кросс «Осень»',
    date: '12 окт',
    color: '#ef4444',
    ...around(8, 24),
  },
  { id: 6, sq: 'initials', text: 'МГ', name: 'Марат, гид', color: '#16a34a', ...around(-8, -36) },
  {
    id: 7,
    sq: 'avatar',
    avatar: FOREST,
    name: 'База «Кедр»',
    color: C.gold,
    ...around(-8, -6),
  },
  { id: 8, kind: 'event', date: '5 окт', name: 'Покатушка к водопаду', color: '#3b82f6', ...around(-6, 22) },
  { id: 9, kind: 'base', name: 'Турбаза «Лесная»', ...around(-22, -30) },
  { id: 10, name: 'Долина', count: 9, ...around(-24, 0) },
  { id: 11, name: 'Увал', count: 3, compact: true, ...around(-24, 28) },
];

/**
 * The index ties parallel lists together, so they must stay the same length. For i = 2 that gives
 * a thin trail for 'bike' with difficulty 3, turned by 3 radians and starting at `around(6, 10)`.
 */
const TRAILS: MapLine[] = (['wide', 'thin', 'thin', 'wide'] as const).map((trail, i) => ({
  id: `t${i}`,
  title: ['Лесовозная', 'Вдоль ручья', 'Старая просека', 'К водопаду'][i],
  trail,
  vehicleType: ['quad', 'moto', 'bike', 'quad'][i],
  difficulty: i + 1,
  points: way(420, i * 1.5, around([4, -3, 6, -8][i]!, [-8, 5, 10, -4][i]!)),
}));

const theme = T.mapTheme;

type Played = { points?: MapPoint[]; from?: number; headingUp?: boolean; isEmpty?: boolean };

/** Played back at a point a second. */
function Following({ points = RIDE, from = 200, headingUp = false, isEmpty = false }: Played) {
  // `from` counts only on mount; a later change of the prop doesn't move the step.
  const [step, setStep] = useState(from);
  const [drifted, setDrifted] = useState(false);
  const [resets, setResets] = useState(0);
  // The updater form reads the current step, so the timer need not restart every second and
  // depends on `points` alone. After the last point the step wraps to 0. The cleanup stops the
  // timer when the map is switched.
  useEffect(() => {
    const timer = setInterval(() => setStep((i) => (i + 1) % points.length), 1000);
    return () => clearInterval(timer);
  }, [points]);
  const here = points[step]!;
  // The last point has no next one, so it is compared with itself and the course is 0, north, for
  // that second.
  const next = points[step + 1] ?? here;
  // Longitude is scaled by 0.57 to the same length as latitude before the angle is taken. East
  // goes first, so the result is degrees clockwise from north, from -180 to 180: a step due east
  // gives 90.
  const course = (Math.atan2((next.lng - here.lng) * 0.57, next.lat - here.lat) * 180) / Math.PI;
  // Both slices include the point at `step`, so the dashed rest and the ridden part meet without a
  // gap. At step 200 of 900 they hold 700 and 201 points. The lines are cut again as the step
  // moves, while a render caused by drifting reuses the same array.
  const lines = useMemo<MapLine[]>(
    () => [
      { id: 'ref', points: points.slice(step), color: 'rgba(242,239,233,0.85)', dashed: true },
      {
        id: 'recorded',
        points: points.slice(0, step + 1),
        color: '#ff6a2b',
        width: 4,
        casing: 'rgba(8,9,12,0.85)',
      },
      ...TRAILS,
    ],
    [points, step],
  );
  return (
    <OstraMap
      style={{ flex: 1 }}
      theme={theme}
      manualCamera
      recenterTo={here}
      heading={course}
      bearing={course}
      headingUp={headingUp}
      gpxTracks={isEmpty ? undefined : lines}
      followPadBottom={140}
      bottomInset={140}
      userDrifted={drifted}
      followResetKey={resets}
      onUserDrift={() => setDrifted(true)}
      onUserResume={() => setDrifted(false)}
      onLocatePress={() => {
        // The counter goes up on every press, so the map gets a new key even when `drifted` was
        // already false and setting it changes nothing.
        setDrifted(false);
        setResets((n) => n + 1);
      }}
    />
  );
}

/** 100 000 points that end in the valley. The empty map moves the same way. */
function TenHours({ isEmpty = false }) {
  // The initialiser runs once per mount. Building the points during render would be slow, and a
  // new array each time would also restart the timer in `Following`.
  const [points] = useState(() => way(100_000).toReversed());
  // Starts at index 99 500, which leaves 500 seconds of playback, a little over eight minutes,
  // before the step wraps to the far end.
  return <Following points={points} from={points.length - 500} isEmpty={isEmpty} />;
}

function Choosing() {
  // Null until the first press. The map reports the pressed point and gets it back as
  // `selectedPoint`, so the mark follows this state.
  const [point, setPoint] = useState<{ lat: number; lng: number } | null>(null);
  return (
    <OstraMap
      style={{ flex: 1 }}
      theme={theme}
      selectMode
      selectedPoint={point}
      onMapPress={setPoint}
      initialRegion={{ ...MIDDLE, zoom: 12 }}
      showUserLocation
    />
  );
}

/**
 * The values are functions used as components, and the key order is the order of names in the
 * strip.
 */
const MAPS = {
  Трек: () => (
    <OstraMap
      style={{ flex: 1 }}
      theme={theme}
      gpxPoints={TRACK}
      checkpoints={CHECKPOINTS}
      showUserLocation
    />
  ),
  Места: () => (
    <OstraMap
      style={{ flex: 1 }}
      theme={theme}
      spotBadges={BADGES}
      initialRegion={{ ...MIDDLE, zoom: 11 }}
      onSpotPress={({ name }) => showToast(name)}
    />
  ),
  Тропы: () => (
    <OstraMap style={{ flex: 1 }} theme={theme} gpxTracks={TRAILS} initialRegion={{ ...MIDDLE, zoom: 13 }} />
  ),
  Райдеры: () => (
    <OstraMap style={{ flex: 1 }} theme={theme} riders={RIDERS} bigControls showUserLocation posMarker />
  ),
  Слежение: () => <Following />,
  'По ходу': () => <Following headingUp />,
  Точка: () => <Choosing />,
  'Десять часов': () => <TenHours />,
  'Без треков': () => <TenHours isEmpty />,
};

export default function Maps() {
  const [shown, setShown] = useState<keyof typeof MAPS>('Трек');
  // The capital letter matters: JSX would take a lowercase name for a built-in element. A new
  // choice mounts a new map, so playback begins again at its start and an earlier drift or picked
  // point is forgotten.
  const Shown = MAPS[shown];
  // `flexGrow: 0` keeps the strip at the height of its text; a scroll view would otherwise grow
  // and take space from the map.
  return (
    <View style={{ flex: 1 }}>
      <ScrollView horizontal style={{ flexGrow: 0 }} contentContainerStyle={{ padding: 8, gap: 12 }}>
        {(Object.keys(MAPS) as (keyof typeof MAPS)[]).map((name) => (
          <Pressable key={name} role="button" aria-selected={name === shown} onPress={() => setShown(name)}>
            <Text style={[T.text.h2, { color: name === shown ? C.accTxt : C.mu }]}>{name}</Text>
          </Pressable>
        ))}
      </ScrollView>
      <Shown key={shown} />
      <ActionSheetHost />
    </View>
  );
}
