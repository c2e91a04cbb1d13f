import { useMemo } from 'react';
import { View } from 'react-native';

import { own } from '@/core/ownKey';
import { useStore } from '@/core/state/store';
import { Panel } from '@/ui/layout';
import { C, HUE } from '@/ui/theme';
import { Txt } from '@/ui/Txt';

import ElevChart from '../../stats/chart/ElevChart';
import { type ElevChartPath, paintChart } from '../../stats/profile';
import { scaleFor } from '../../stats/scales';
import { type Analysis } from '../analysis';
import { Legend } from '../Legend';
import { ModeChips } from '../ModeChips';
import { type Looking } from '../useLook';
import { Remark, SectionHead } from './Section';

const COLOURED_BY = {
  hr: ' · цвет по пульсу',
  speed: ' · цвет по скорости',
  grade: ' · цвет по уклону',
  tech: ' · цвет по сложности',
};

const HEIGHTS_FROM = {
  watch: 'Высоты с барометра часов: он точнее, чем высота по GPS.',
  dem: 'Высоты достроены по карте рельефа — в записи их не было.',
};

type ElevationSectionProps = {
  analysis: Analysis;
  elevChart: ElevChartPath;
  looking: Looking;
  eleSource?: string | null;
};

export function ElevationSection({ analysis, elevChart, looking, eleSource }: ElevationSectionProps) {
  const { stats, hrMax, techByKm, modes } = analysis;
  const { elevPts, gain, loss, minEle, maxEle } = stats;
  const { trackMode, view, chartPin } = useStore(looking.look);
  const bands = useMemo(
    () => paintChart(elevChart, elevPts, trackMode, hrMax, techByKm),
    [elevChart, elevPts, trackMode, hrMax, techByKm],
  );
  return (
    <Panel>
      <SectionHead title={`Профиль высот${trackMode ? COLOURED_BY[trackMode] : ''}`}>
        <Txt kind="caption" color={C.mu}>
          <Txt kind="caption" color={HUE.green}>{`↑ ${gain} м   `}</Txt>
          <Txt kind="caption" color={HUE.blue}>{`↓ ${loss} м`}</Txt>
          {maxEle === null ? '' : `   ⛰ ${minEle}–${maxEle} м`}
        </Txt>
      </SectionHead>
      <ElevChart
        elevChart={elevChart}
        elevPts={elevPts}
        chartPaint={bands}
        view={view}
        chartPin={chartPin}
        onViewChange={looking.onViewChange}
        onPointAt={looking.onPointAt}
      />
      {bands && trackMode !== 'hr' ? <Legend entries={scaleFor(trackMode)} /> : null}
      <View style={{ marginHorizontal: -14 }}>
        <ModeChips modes={modes} value={trackMode} onChange={looking.setMode} spoken="Показать: " />
      </View>
      <Remark>{own(HEIGHTS_FROM, eleSource)}</Remark>
      <Remark>
        Коснитесь графика — покажем точку на карте. Щипок приближает, протяжка двигает, двойное касание
        возвращает весь трек; на карте подсвечен видимый участок.
      </Remark>
    </Panel>
  );
}
