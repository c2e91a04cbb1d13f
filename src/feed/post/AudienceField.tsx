/*
 * Lets a rider choose who sees a post, and which teams when the choice is the club. The choice
 * itself lives with the caller: each press reports a new value, and the checked marks change when
 * it comes back as a prop. The team list is drawn only for the club audience, but the ticked ids
 * are not cleared when another audience is chosen.
 */
import { StyleSheet } from 'react-native';

import { type CommunitySummary } from '@/people/records';
import { Pressable } from '@/platform/screen/Pressable';
import { Field } from '@/ui/form/fields';
import { fk } from '@/ui/form/styles';
import { Icon, type IconName } from '@/ui/Icon';
import { Row } from '@/ui/layout';
import { C, T } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type Visibility } from '../records';

/**
 * Drawn in this order; the value is what the caller receives, the label is also what a screen
 * reader says.
 */
const AUDIENCES: { value: Visibility; label: string; icon: IconName }[] = [
  { value: 'ALL', label: 'Все райдеры', icon: 'globe-outline' },
  { value: 'FRIENDS', label: 'Друзья', icon: 'people' },
  { value: 'CLUB', label: 'Клуб', icon: 'shield-checkmark' },
];

type AudienceFieldProps = {
  /** null while nobody can say. */
  audience: Visibility | null;
  /**
   * Reports the audience alone; the ticked teams are left to the caller.
   */
  onAudience: (audience: Visibility) => void;
  /** The rider's own. Without any, «Клуб» cannot be chosen. */
  teams: readonly CommunitySummary[];
  /** In the order in which they were ticked. */
  teamIds: readonly string[];
  /**
   * Gets the whole new list, not the one team that changed. It is empty once the last tick is
   * removed.
   */
  onTeamIds: (teamIds: string[]) => void;
  /**
   * Locks both the audiences and the teams, for instance while the post is being saved.
   */
  disabled?: boolean;
};

/** Who sees a post. */
export const AudienceField = ({
  audience,
  onAudience,
  teams,
  teamIds,
  onTeamIds,
  disabled,
}: AudienceFieldProps) => (
  <Field label="Кто увидит" style={styles.field}>
    <Row wrap gap={7} style={styles.chips}>
      {AUDIENCES.map(({ value, label, icon }) => {
        // With a null audience no option is checked.
        const isOn = value === audience;
        // Being closed stops a press but does not uncheck: a post already meant for the club still
        // shows that choice while the list of teams is empty.
        const isClosed = value === 'CLUB' && teams.length === 0;
        return (
          <Pressable
            key={value}
            role="radio"
            aria-label={label}
            aria-checked={isOn}
            disabled={disabled || isClosed}
            onPress={() => onAudience(value)}
            style={[styles.chip, isOn && styles.chosen, isClosed && styles.closed]}
          >
            <Icon name={icon} size={15} color={isOn ? C.onAcc : C.mu} />
            <Txt kind="bodySm" weight="700" color={isOn ? C.onAcc : C.mu}>
              {label}
            </Txt>
          </Pressable>
        );
      })}
    </Row>
    {(audience === 'CLUB' ? teams : []).map(({ id, name, label }) => {
      // The ticked ids are strings, and includes compares strictly, so an id of 7 would not be
      // found among ["7"] without this.
      const teamId = String(id);
      // Unticking filters the id out and ticking appends it, which keeps the order of ticking:
      // from ["3", "7"], unticking and ticking 3 again gives ["7", "3"].
      const isOn = teamIds.includes(teamId);
      return (
        <Pressable
          key={teamId}
          role="checkbox"
          aria-label={name}
          aria-checked={isOn}
          disabled={disabled}
          onPress={() => onTeamIds(isOn ? teamIds.filter((one) => one !== teamId) : [...teamIds, teamId])}
          style={[fk.docRow, isOn && { borderColor: C.acc }]}
        >
          <Icon name={isOn ? 'checkbox' : 'square-outline'} color={isOn ? C.acc : C.mu2} />
          <Txt weight="700" lines={1} grow>
            {name}
          </Txt>
          {label ? (
            <Txt kind="caption" color={C.mu2}>
              {label}
            </Txt>
          ) : null}
        </Pressable>
      );
    })}
  </Field>
);

/**
 * The chips grow to fill their row and wrap where they do not fit. Each has a border even when not
 * chosen, so choosing one changes colours and not its size.
 */
const styles = StyleSheet.create({
  field: { marginBottom: 4 },
  chips: { marginBottom: 10 },
  chip: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 10,
    borderRadius: T.radius.md,
    borderWidth: 1,
    borderColor: C.brd2,
    backgroundColor: C.bg,
  },
  chosen: { borderColor: C.acc, backgroundColor: C.acc },
  closed: { opacity: 0.45 },
});
