import { type ReactNode } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import { MaybeButton } from '@/ui/controls/MaybeButton';
import { Icon, type IconName } from '@/ui/Icon';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';

import { Label } from './fields';
import { fk } from './styles';

/** A place chosen on the map. */
export type PickedLocation = { lat: number; lng: number; name?: string };

type MapRowProps = {
  location?: PickedLocation | null;
  onPress: () => void;
  accent?: string;
  emptyTitle?: string;
  emptySub?: string;
  accessibilityLabel?: string;
};

/** The way to the map: a point, or the offer to set one. */
export function MapRow(props: MapRowProps) {
  const { location, onPress, accent = C.acc, emptyTitle = 'Указать точку на карте', emptySub } = props;
  return (
    <Pressable
      role="button"
      aria-label={props.accessibilityLabel ?? emptyTitle}
      onPress={onPress}
      style={[fk.mapRow, location && { borderColor: accent + '59' }]}
    >
      <Icon name={location ? 'pin' : 'pin-outline'} size={17} color={location ? accent : C.mu2} />
      <View style={{ flex: 1 }}>
        <Text numberOfLines={location ? 1 : undefined} style={location ? fk.mapTxtOn : fk.mapTxt}>
          {location ? location.name || 'Точка выбрана' : emptyTitle}
        </Text>
        {location ? (
          <Text style={fk.mapSub}>
            {location.lat.toFixed(5)}, {location.lng.toFixed(5)} · изменить
          </Text>
        ) : emptySub ? (
          <Text style={fk.mapSub}>{emptySub}</Text>
        ) : null}
      </View>
    </Pressable>
  );
}

type VenueFieldProps = {
  label?: string;
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  location?: PickedLocation | null;
  onPickMap: () => void;
  accent?: string;
  emptySub?: string;
  mapLabel?: string;
  style?: StyleProp<ViewStyle>;
};

/** Where it takes place: a name, and a point on the map. */
export function VenueField(props: VenueFieldProps) {
  const { label = 'Место проведения', emptySub = 'Споты, базы и прокаты отмечены — название подставится' } =
    props;
  return (
    <View style={props.style}>
      <Label>{label}</Label>
      <AppTextInput
        aria-label={label}
        value={props.value}
        onChangeText={props.onChangeText}
        placeholder={props.placeholder}
        placeholderTextColor={C.mu2}
        style={fk.inp}
      />
      <MapRow
        location={props.location}
        accent={props.accent}
        onPress={props.onPickMap}
        emptySub={emptySub}
        accessibilityLabel={props.mapLabel}
      />
    </View>
  );
}

type FileRowProps = {
  icon?: IconName;
  accent?: string;
  title: string;
  sub?: string;
  filled?: boolean;
  busy?: boolean;
  badge?: string;
  /** At the row's end: buttons to replace or remove the file. */
  actions?: ReactNode;
  onPress?: () => void;
  accessibilityLabel?: string;
};

export function FileRow(props: FileRowProps) {
  const { icon = 'trending-up-outline', accent = C.acc, title, sub, filled, busy, badge, onPress } = props;
  return (
    <View style={[fk.mapRow, filled && { borderColor: accent + '59' }]}>
      <MaybeButton
        aria-label={props.accessibilityLabel ?? title}
        aria-busy={busy}
        disabled={busy}
        hitSlop={12}
        onPress={onPress}
        style={{ flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10 }}
      >
        {busy ? (
          <Spinner size="small" color={accent} style={{ width: 17, height: 17 }} />
        ) : (
          <Icon name={icon} size={17} color={filled ? accent : C.mu2} />
        )}
        <View style={{ flex: 1 }}>
          <Text numberOfLines={filled ? 1 : undefined} style={filled ? fk.mapTxtOn : fk.mapTxt}>
            {title}
          </Text>
          {sub ? (
            <Text numberOfLines={filled ? 1 : undefined} style={fk.mapSub}>
              {sub}
            </Text>
          ) : null}
        </View>
        {badge ? (
          <View style={fk.optBadge}>
            <Text style={fk.optBadgeTxt}>{badge}</Text>
          </View>
        ) : null}
      </MaybeButton>
      {props.actions}
    </View>
  );
}
