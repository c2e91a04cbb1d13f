import { useRef, useState } from 'react';
import { type LayoutChangeEvent, type ScrollView } from 'react-native';

import { placeOf } from '@/platform/screen/placeOf';

const ABOVE = 6;

/** Takes the form to one of its sections: for the shortcuts, and for the first field that is wrong. */
export function useSections() {
  const scrollRef = useRef<ScrollView>(null);
  const [sections] = useState(() => {
    const tops = new Map<string, () => { y: number }>();
    return {
      onLayoutFor: (key: string) => (event: LayoutChangeEvent) => void tops.set(key, placeOf(event)),
      goTo(key: string) {
        const top = tops.get(key)?.().y;
        if (top !== undefined) scrollRef.current?.scrollTo({ y: Math.max(0, top - ABOVE), animated: true });
      },
    };
  });
  return { scrollRef, ...sections };
}
