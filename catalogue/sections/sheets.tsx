/*
 * Puts the app's sheets, dialogs and toasts behind plain buttons. Confirmations, menus, prompts
 * and toasts are opened by function calls, whereas AppSheet and SlideUpModal follow the `open`
 * state, which lets one of the four be visible at a time. Some buttons inside those sheets ask for
 * a confirmation, to try one layer over another. No ride is deleted, renamed or sent: the handlers
 * wait, show a toast or open the next sheet.
 */
import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { Pressable } from '@/platform/screen/Pressable';
import { AppTextInput } from '@/ui/AppTextInput';
import {
  ActionSheetHost,
  openActions,
  openConfirm,
  openInfo,
  openPermission,
  openPrompt,
  showError,
  showToast,
} from '@/ui/sheets';
import { AppSheet } from '@/ui/sheets/AppSheet';
import { SlideUpModal } from '@/ui/sheets/SlideUpModal';
import { C, T } from '@/ui/theme';

import { Show } from '../Show';

/**
 * Resolves after 1.5 s and never rejects. As a handler it gives the caller a wait to show, but no
 * failure.
 */
const second = () => new Promise<void>((resolve) => setTimeout(resolve, 1500));

/**
 * onPress is typed as returning nothing, so a function with a result, such as renameRide, can be
 * passed as it is; nothing in this component waits for it.
 */
function Try({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={{ padding: 14, borderRadius: T.radius.md, backgroundColor: C.bg3 }}
    >
      <Text style={[T.text.h2, { color: C.text }]}>{label}</Text>
    </Pressable>
  );
}

/**
 * Used from the page, from the ride menu, from inside a sheet and from inside the full-screen
 * modal, so the same question is tried over four different backgrounds.
 */
const askToDelete = async () => {
  const sure = await openConfirm({
    title: 'Удалить поездку?',
    body: 'Трек «Вечерний круг по карьеру» пропадёт и у вас, и у тех, с кем вы им поделились.',
    confirmLabel: 'Удалить',
    tone: 'danger',
  });
  // A plain string leaves the tone to showToast; the other answer needs the object form in order
  // to ask for the info tone.
  showToast(sure ? 'Поездка удалена' : { text: 'Поездка осталась', tone: 'info' });
};

/**
 * With `extra` off, the `extra && …` entries become `false`, which leaves four real items; with it
 * on there are seven. The items differ on purpose in how they end: some have no handler, one
 * returns a promise that takes 1.5 s, and two open another sheet from within the menu. renameRide
 * is declared further down, which works because it is read at the press, long after the module has
 * loaded.
 */
const rideMenu = (extra: boolean) =>
  openActions({
    title: 'Вечерний круг по карьеру',
    subtitle: '12 мая, 48,3 км за 2 ч 14 мин',
    items: [
      { label: 'Поделиться треком', sub: 'Файл GPX или ссылка', icon: 'share-outline', tone: 'accent' },
      { label: 'Отправить на сервер', icon: 'cloud-upload-outline', onPress: second },
      { label: 'Переименовать', icon: 'create-outline', onPress: () => void renameRide() },
      extra && { label: 'Скачать карту района', icon: 'map-outline', sub: '124 МБ' },
      extra && {
        label: 'Добавить в гараж',
        icon: 'construct-outline',
        sub: 'Моточасы пойдут в сервисную книжку',
      },
      extra && { label: 'Пожаловаться', icon: 'flag-outline', disabled: true },
      { label: 'Удалить поездку', icon: 'trash-outline', tone: 'danger', onPress: () => void askToDelete() },
    ],
  });

/**
 * The stricter kind of prompt: one line, filled in beforehand and not optional. The complaint
 * prompt below leaves these settings out and so shows the defaults.
 */
const renameRide = () =>
  openPrompt({
    title: 'Как назвать поездку?',
    placeholder: 'Название',
    initial: 'Вечерний круг по карьеру',
    confirmLabel: 'Сохранить',
    multiline: false,
    optional: false,
    // The name goes into the toast and nowhere else, so the menu keeps its title after a rename.
    onConfirm: (name) => showToast(`Теперь это «${name}»`),
  });

export default function Sheets() {
  // Null hides all four. A new sheet needs its key in this union, or the compiler rejects the
  // comparison that makes it visible.
  const [open, setOpen] = useState<'form' | 'list' | 'fixed' | 'screen' | null>(null);
  // Clears whichever sheet is open without having to know which, so it serves as onClose
  // everywhere and also as the handler of buttons inside the sheets.
  const close = () => setOpen(null);
  // The sheets stand beside the ScrollView, not in it, so they are no part of the scrolled
  // content. Each tries a different set-up: a form with a text input, 24 rows with `scroll`
  // (numbered from 1, keyed from 0), a body with `snapTo` at 88% and `contentPan` off, and a whole
  // screen.
  return (
    <View style={{ flex: 1 }}>
      <ScrollView contentContainerStyle={{ padding: T.space.lg, gap: T.space.xl }}>
        <Show name="openConfirm, openActions, openPrompt, openInfo, openPermission">
          <Try label="Подтверждение" onPress={() => void askToDelete()} />
          <Try label="Меню" onPress={() => rideMenu(false)} />
          <Try label="Длинное меню" onPress={() => rideMenu(true)} />
          <Try label="Вопрос с текстом" onPress={renameRide} />
          <Try
            label="Жалоба"
            onPress={() =>
              openPrompt({
                title: 'Что не так с записью?',
                body: 'Модератор прочитает это сегодня.',
                placeholder: 'Опишите коротко',
                onConfirm: second,
              })
            }
          />
          <Try
            label="Пояснение"
            onPress={() =>
              openInfo({
                title: 'Как считаются моточасы',
                body: 'Пока двигатель работает, приложение считает время по вибрации.\nСтоянка в счёт не идёт.',
              })
            }
          />
          <Try
            label="Нет разрешения"
            onPress={() =>
              openPermission({ title: 'Нет доступа к геопозиции', body: 'Без неё поездку не записать.' })
            }
          />
        </Show>
        <Show name="showToast, showError">
          <Try label="Готово" onPress={() => showToast('Поездка сохранена')} />
          <Try
            label="К сведению"
            onPress={() =>
              showToast({
                text: 'Нет сети: трек уйдёт на сервер сам, когда она появится.',
                tone: 'info',
                action: { label: 'Очередь', onPress: () => showToast('В очереди 2 поездки') },
              })
            }
          />
          <Try label="Ошибка" onPress={() => showError(new Error(), 'загрузить трек')} />
        </Show>
        <Show name="AppSheet, SlideUpModal">
          <Try label="Форма" onPress={() => setOpen('form')} />
          <Try label="Список" onPress={() => setOpen('list')} />
          <Try label="Постоянная высота" onPress={() => setOpen('fixed')} />
          <Try label="Целый экран" onPress={() => setOpen('screen')} />
        </Show>
      </ScrollView>

      <AppSheet visible={open === 'form'} onClose={close} title="Замена масла">
        <View style={{ paddingHorizontal: T.space.lg, gap: T.space.md }}>
          <AppTextInput
            placeholder="Пробег, км"
            placeholderTextColor={C.mu2}
            style={{ padding: 14, borderRadius: T.radius.md, backgroundColor: C.bg3, color: C.text }}
          />
          <Try label="Спросить поверх листа" onPress={() => void askToDelete()} />
          <Try
            label="Сохранить"
            onPress={() => {
              // The input above is tied to no state, so what was typed is not read; the press
              // shows a toast and closes the sheet.
              showToast('Запись в книжке');
              close();
            }}
          />
        </View>
      </AppSheet>
      <AppSheet visible={open === 'list'} onClose={close} title="Мотоциклы клуба" scroll>
        <View style={{ paddingHorizontal: T.space.lg, gap: T.space.sm }}>
          {Array.from({ length: 24 }, (_, i) => (
            <Try key={i} label={`Экипаж № ${i + 1}`} onPress={() => showToast(`Выбран экипаж № ${i + 1}`)} />
          ))}
        </View>
      </AppSheet>
      <AppSheet visible={open === 'fixed'} onClose={close} title="Карта" snapTo="88%" contentPan={false}>
        <View style={{ flex: 1, margin: T.space.lg, borderRadius: T.radius.lg, backgroundColor: C.bg3 }} />
      </AppSheet>
      <SlideUpModal visible={open === 'screen'} onClose={close}>
        <View style={{ padding: T.space.lg, gap: T.space.md }}>
          <Text style={[T.text.title, { color: C.text }]}>Место старта</Text>
          <Try label="Спросить поверх экрана" onPress={() => void askToDelete()} />
          <Try label="Закрыть экран" onPress={close} />
        </View>
      </SlideUpModal>
      <ActionSheetHost />
    </View>
  );
}
