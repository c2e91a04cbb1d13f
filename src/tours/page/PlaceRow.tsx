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

/** Where the riders meet. */
export const PlaceRow = ({ ctx: { event, openMaps }, place, sub, accent, way }: PlaceRowProps) =>
  place ? (
    <Panel flush>
      <ListRow
        icon="location"
        color={accent}
        title={place}
        sub={sub}
        actions={
          way && (event.locationLat || event.address) ? (
            <Button small look="tinted" color={accent} {...way} onPress={openMaps} />
          ) : null
        }
      />
    </Panel>
  ) : null;
