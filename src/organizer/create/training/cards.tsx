import { type ReactNode } from 'react';
import { Text } from 'react-native';

import { SKILL_LEVELS } from '@/events/vocabulary';
import { Chips, DocChecklist, ExtrasEditor, fk, Label, Row2, TextField } from '@/ui/form';

import { DOC_OPTIONS } from '../documents';
import { DigitsField, HALF } from '../fields';
import { ExtrasCard, type ExtrasCardProps, Subheading } from '../outing/ExtrasCard';
import { BLU, TRAINING } from '../outing/kinds';
import { MainCard, type MainCardProps } from '../outing/MainCard';
import { type TrainingForm } from './form';

export function TrainingMainCard(props: MainCardProps<TrainingForm>) {
  const { v, set } = props;
  return (
    <MainCard {...props} kind={TRAINING}>
      <Label>Уровень подготовки</Label>
      <Chips
        items={SKILL_LEVELS}
        accent={BLU}
        value={v.skillLevel}
        onChange={(skillLevel) => set({ skillLevel })}
      />
      <Row2>
        <DigitsField
          label="Число мест"
          style={HALF}
          maxLength={3}
          placeholder="Без ограничения"
          value={v.capacity}
          onChangeText={(capacity) => set({ capacity })}
        />
        <DigitsField
          label="Стоимость, ₽"
          style={HALF}
          maxLength={7}
          placeholder="Бесплатно"
          value={v.price}
          onChangeText={(price) => set({ price })}
        />
      </Row2>
      {v.price ? (
        <TextField
          label="Реквизиты для оплаты"
          maxLength={200}
          placeholder="Номер телефона СБП или карты"
          value={v.paymentCard}
          onChangeText={(paymentCard) => set({ paymentCard })}
        />
      ) : null}
    </MainCard>
  );
}

type TrainingExtrasProps = ExtrasCardProps<TrainingForm> & { links?: ReactNode; hasLinks?: boolean };

export function TrainingExtrasCard({ links, hasLinks, ...props }: TrainingExtrasProps) {
  const { v, set } = props;
  const groups = { услуги: v.extras.length > 0, документы: v.requiredDocs.length > 0, регламент: hasLinks };
  const filled = Object.entries(groups).flatMap(([name, isFilled]) => (isFilled ? name : []));
  return (
    <ExtrasCard {...props} kind={TRAINING} alsoFilled={filled}>
      <Subheading>Дополнительные услуги</Subheading>
      <Text style={fk.hint}>Справочно: участник видит список с ценами и оплачивает на месте.</Text>
      <ExtrasEditor items={v.extras} accent={BLU} priceWidth={84} onChange={(extras) => set({ extras })} />
      <Subheading>Документы для допуска</Subheading>
      <DocChecklist
        items={DOC_OPTIONS}
        accent={BLU}
        value={v.requiredDocs}
        onChange={(requiredDocs) => set({ requiredDocs })}
      />
      {links ? <Subheading>Регламент и связь</Subheading> : null}
      {links}
    </ExtrasCard>
  );
}
