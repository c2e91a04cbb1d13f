import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { apiPath } from '@/core/api/apiPath';
import { useGoBack } from '@/core/links/goBack';
import { useApi } from '@/core/load/useApi';
import { openReport } from '@/moderation/report';
import { type ReviewDraft, ReviewSheet } from '@/people/reviews/ReviewSheet';
import { Button } from '@/ui/controls/Button';
import { IconButton } from '@/ui/controls/IconButton';
import { LuxEmpty } from '@/ui/lux';
import { Screen, ScreenScroll } from '@/ui/screen';
import { Spinner } from '@/ui/Spinner';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { claim, ClaimCard, lockedContacts } from './claim';
import { contactLinks } from './contacts';
import { ContactsSheet, useContacts } from './ContactsSheet';
import { Services, Spots } from './offers';
import { ProviderHead } from './ProviderHead';
import { type ProviderDetail, type ProviderRecord } from './records';
import { Reviews } from './Reviews';
import { NOT_A_PARTY } from './vocabulary';

export function ProviderScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const { data, loading, reload } = useApi<ProviderDetail>(apiPath`/providers/${id}`, { onFocus: false });
  const { top } = useSafeAreaInsets();
  const goBack = useGoBack();
  return (
    <Screen bare>
      {data?.provider || loading ? (
        <View style={[styles.page, { marginTop: top }]}>
          <IconButton icon="chevron-back" label="Назад" onPress={goBack} style={styles.back} />
          {data?.provider ? (
            <ProviderPage key={id} detail={data} provider={data.provider} reload={reload} />
          ) : (
            <View style={styles.centre}>
              <Spinner size="large" color={C.acc} />
            </View>
          )}
        </View>
      ) : (
        <View style={styles.centre}>
          <LuxEmpty
            icon="briefcase-outline"
            title="Провайдер не найден"
            action={<Button look="link" label="Назад" onPress={goBack} />}
          />
        </View>
      )}
    </Screen>
  );
}

type ProviderPageProps = { detail: ProviderDetail; provider: ProviderRecord; reload: () => Promise<void> };

function ProviderPage({ detail, provider, reload }: ProviderPageProps) {
  const { openContacts, sheet } = useContacts();
  const [review, setReview] = useState<ReviewDraft | null>(null);
  const claiming = { pending: detail.myClaim === 'pending', onClaim: () => claim(provider.id, reload) };
  const locked = provider.contactsLocked;
  const report = () =>
    openReport({ title: 'Что не так с анкетой?', path: apiPath`/providers/${provider.id}/report` });
  return (
    <>
      <ScreenScroll contentContainerStyle={styles.belowBack}>
        <ProviderHead provider={provider} />
        {provider.bio ? <Txt color={C.mu}>{provider.bio}</Txt> : null}
        <Button
          label="Связаться"
          icon={locked ? 'lock-closed' : 'chatbubble-ellipses'}
          onPress={() => (locked ? lockedContacts(provider, claiming) : openContacts(provider))}
          style={!locked && contactLinks(provider.contacts).length === 0 && styles.dimmed}
        />
        {provider.claimed === false ? <ClaimCard {...claiming} /> : null}
        <Services services={provider.services} />
        <Spots spots={detail.spots} />
        <Reviews
          detail={detail}
          onWrite={() =>
            setReview({ rating: detail.myReview?.rating ?? 0, text: detail.myReview?.text ?? '' })
          }
        />
        <Button look="link" color={C.mu} icon="flag-outline" label="Пожаловаться" onPress={report} />
        <Txt kind="note" center>
          {NOT_A_PARTY}
        </Txt>
      </ScreenScroll>
      <ContactsSheet {...sheet} />
      <ReviewSheet
        path={apiPath`/providers/${provider.id}/reviews`}
        placeholder="Как прошёл выезд / услуга?"
        draft={review}
        onChange={setReview}
        onPublished={reload}
      />
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  back: { position: 'absolute', top: 8, left: 16, zIndex: 1 },
  belowBack: { paddingTop: 62 },
  dimmed: { opacity: 0.5 },
});
