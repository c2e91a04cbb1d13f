import { type VehicleType } from '../records';

type Make = { name: string; models: string[] };

/** Closes every list: the rider types the brand. */
export const OTHER_BRAND = 'Другая';

const makes = (models: Record<string, string[]>): Make[] =>
  Object.entries({ ...models, [OTHER_BRAND]: [] }).map(([name, models]) => ({ name, models }));

/** Names are stored as they stand here. */
export const BRANDS_BY_TYPE: Record<VehicleType, Make[]> = {
  MOTO: makes({
    KTM: [
      'EXC 300',
      'EXC 300 TBI',
      'EXC 250',
      'EXC 150',
      'EXC-F 350',
      'EXC-F 450',
      '690 Enduro R',
      '890 Adventure R',
    ],
    Husqvarna: ['TE 300', 'TE 250', 'TE 150', 'FE 350'],
    GasGas: ['EC 300', 'EC 250', 'EC 250F'],
    Beta: ['RR 300', 'Xtrainer 300', 'Evo 300'],
    Sherco: ['SE 300', 'SE 250'],
    Rieju: ['MR 300', 'MR 250'],
    Ajerra: ['Joker', 'Joker SS', 'Samurai', 'S8'],
    GR8: ['300 2T', 'MT 250', 'GR500'],
    BSE: ['Z8', 'Z5', 'T7'],
    Kews: ['K23', 'K16'],
    Kayo: ['K6', 'T6'],
    Hengjian: ['Z300'],
    Koshine: ['XN 150', '320'],
    Hasky: ['F6 300'],
    Honda: ['CRF 450R', 'CRF 250X', 'Africa Twin'],
    Yamaha: ['WR450F', 'WR250F', 'Tenere 700'],
    Suzuki: ['DR650', 'DR-Z400'],
  }),
  QUAD: makes({
    'BRP Can-Am': ['Outlander', 'Renegade'],
    CFMOTO: ['CFORCE 600', 'CFORCE 800', 'CFORCE 1000'],
    Polaris: ['Sportsman 570', 'Scrambler'],
    Yamaha: ['Grizzly 700', 'Raptor 700'],
    Stels: ['Guepard', 'ATV 650'],
    РМ: ['РМ 800', 'РМ 650'],
  }),
  BUGGY: makes({
    'BRP Can-Am': ['Maverick X3', 'Maverick R', 'Commander'],
    Polaris: ['RZR Pro XP', 'RZR Turbo R', 'General'],
    CFMOTO: ['ZFORCE 1000', 'ZFORCE 950', 'UFORCE 1000'],
    Segway: ['Villain SX10', 'Fugleman'],
  }),
  SNOW: makes({
    'BRP Ski-Doo': ['Summit', 'Freeride', 'Backcountry', 'Expedition'],
    Polaris: ['RMK Khaos', 'Titan', 'Indy'],
    'Arctic Cat': ['M 8000', 'Riot'],
    Yamaha: ['Sidewinder', 'VK 540'],
    'Русская механика': ['Тайга', 'Буран', 'Vector 551'],
    Stels: ['Ермак 600', 'Капитан'],
  }),
  BIKE: makes({
    'Sur-Ron': ['Light Bee X', 'Ultra Bee', 'Storm Bee'],
    Talaria: ['Sting R', 'XXX'],
    Trek: [],
    Specialized: [],
    Merida: [],
    Cube: [],
  }),
};

export const MODEL_HINTS: Record<VehicleType, string> = {
  MOTO: 'EXC 300, TE 250...',
  QUAD: 'Outlander 650...',
  BUGGY: 'Maverick X3...',
  SNOW: 'Summit 850...',
  BIKE: 'Light Bee X...',
};

export const makeOf = (type: VehicleType, brand: string): Make | undefined =>
  BRANDS_BY_TYPE[type].find(({ name }) => name === brand);
