import { router } from 'expo-router';

import { counted } from '@/core/text/numbers';
import { Icon } from '@/ui/Icon';
import { KeyboardPad } from '@/ui/keyboard';
import { ListRow } from '@/ui/ListRow';
import { PressScale } from '@/ui/lux';
import { FadeInUp } from '@/ui/motion/FadeInUp';
import { Loaded, ScreenScroll } from '@/ui/screen';
import { showError } from '@/ui/sheets';
import { C } from '@/ui/theme';

import { Card, Row } from '../card/Card';
import { useEditedRecord } from '../editedRecord';
import { PaneSpinner } from '../PaneSpinner';
import { SocialLinksEditor } from '../socials/SocialLinksEditor';
import { AvatarButton } from './AvatarButton';
import { ownProfile } from './ownProfile';
import { ProfileCard } from './ProfileCard';

/** The rider's own profile, each field edited in place. `focus` "name" asks for a name that is missing. */
export function ProfilePane({ focus }: { focus?: string }) {
  const profile = useEditedRecord(ownProfile, { onFailure: showError });
  return (
    <Loaded query={profile} placeholder={<PaneSpinner />}>
      {({ record }) => (
        <>
          <ScreenScroll>
            <FadeInUp style={{ gap: 12 }}>
              <ProfileCard
                record={record}
                asksName={focus === 'name'}
                avatar={<AvatarButton record={profile.stored.record} onChanged={profile.reload} />}
              />
              <Card title="Документы" glow={C.blu}>
                <Row
                  last
                  icon="document-text-outline"
                  label="Документы для гонок"
                  sub={
                    record.documents?.length
                      ? counted(record.documents.length, 'загружен', 'загружено', 'загружено')
                      : 'Медсправка, страховка, лицензия'
                  }
                  onPress={() => router.navigate('/documents')}
                />
              </Card>
              <SocialLinksEditor />
              <PassportEntry />
            </FadeInUp>
          </ScreenScroll>
          {/* The list ends above the keyboard, so that Android keeps the input in sight. */}
          <KeyboardPad />
        </>
      )}
    </Loaded>
  );
}

const PassportEntry = () => (
  <PressScale role="button" aria-label="Паспорт райдера" onPress={() => router.navigate('/passport/me')}>
    <Card glow={C.gold}>
      <ListRow
        icon="ribbon"
        color={C.gold}
        title="Паспорт райдера"
        sub="Как вас видят другие: статы сезона, значки, клубы"
        right={<Icon name="chevron-forward" size={16} color={C.mu2} />}
      />
    </Card>
  </PressScale>
);
