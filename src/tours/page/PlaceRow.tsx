import { type PageProps } from '@/events/context/context';
import { Button } from '@/ui/controls/Button';
import { Panel } from '@/ui/layout';
import { ListRow } from '@/ui/ListRow';

type PlaceRowProps = PageProps & {
  place?: string | null;
  sub?: string | null;
  accent: string;
  /** Absent when nobody has to get there any more. */
  way?: { label: string; spoken: string };
};

export function PlaceRow({ ctx: { event, openMaps }, place, sub, accent, way }: PlaceRowProps) {
  if (!place) return null;
  const canLead = way && Boolean(event.locationLat || event.address);
  return (
    <Panel flush>
      <ListRow
        icon="location"
        color={accent}
        title={place}
        sub={sub}
        actions={canLead ? <Button small look="tinted" color={accent} {...way} onPress={openMaps} /> : null}
      />
    </Panel>
  );
}
