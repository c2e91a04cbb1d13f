import { router } from 'expo-router';

import { apiPath } from '@/core/api/apiPath';
import { Button } from '@/ui/controls/Button';
import { Column, Panel, Row, SectionTitle } from '@/ui/layout';
import { C } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import { type ProviderDetail, type ProviderService } from './records';
import { serviceKind, servicePrice } from './vocabulary';

export const Services = ({ services }: { services?: ProviderService[] | null }) =>
  services?.length ? (
    <Column>
      <SectionTitle>Услуги и цены</SectionTitle>
      {services.map((service) => (
        <Panel key={service.id} gap={6}>
          <Row gap={12} style={{ alignItems: 'flex-start' }}>
            <Column grow gap={2}>
              <Txt kind="h2">{service.title}</Txt>
              <Txt kind="caption" color={C.mu2}>
                {serviceKind(service)}
              </Txt>
            </Column>
            <Txt kind="h2" color={C.accTxt}>
              {servicePrice(service)}
            </Txt>
          </Row>
          {service.description ? (
            <Txt kind="bodySm" color={C.mu}>
              {service.description}
            </Txt>
          ) : null}
        </Panel>
      ))}
    </Column>
  ) : null;

export const Spots = ({ spots }: Pick<ProviderDetail, 'spots'>) =>
  spots?.length ? (
    <Column>
      <SectionTitle>Локации</SectionTitle>
      <Row wrap>
        {spots.map(({ id, name }) => (
          <Button
            key={id}
            small
            look="plain"
            icon="trail-sign-outline"
            label={name}
            onPress={() => router.navigate(apiPath`/spot/${id}`)}
          />
        ))}
      </Row>
    </Column>
  ) : null;
