/*
 * Lists the maintenance works of two-stroke and four-stroke motorcycles with their intervals, and
 * picks a list by model name. `attachPlan` copies a list into a vehicle's works, where `key` lives
 * on as `planKey`; the diaries name works by it, so a renamed key must change there too.
 */
import { type CostCategory, type PlanKind, type VehicleRecord } from '@/garage/records';

type PlanWork = [
  key: string,
  title: string,
  category: CostCategory,
  every: { hours: number } | { months: number },
];

const CHASSIS: PlanWork[] = [
  ['air', 'Чистка воздушного фильтра', 'PLANNED_SERVICE', { hours: 10 }],
  ['spokes', 'Протяжка спиц и крепежа', 'PLANNED_SERVICE', { hours: 20 }],
  ['fork', 'Обслуживание вилки (масло и пыльники)', 'SUSPENSION', { hours: 40 }],
  ['bearings', 'Смазка подшипников рулевой и маятника', 'PLANNED_SERVICE', { hours: 40 }],
  ['shock', 'Обслуживание амортизатора', 'SUSPENSION', { hours: 80 }],
  ['brakeFluid', 'Замена тормозной жидкости', 'CONSUMABLES', { months: 12 }],
  ['coolant', 'Замена антифриза', 'CONSUMABLES', { months: 24 }],
];

export const PLANS: Record<PlanKind, PlanWork[]> = {
  '2T': [
    ['gearOil', 'Замена масла в коробке передач', 'PLANNED_SERVICE', { hours: 20 }],
    ['plug', 'Замена свечи зажигания', 'CONSUMABLES', { hours: 40 }],
    ['powerValve', 'Чистка мощностного клапана', 'PLANNED_SERVICE', { hours: 40 }],
    ['piston', 'Замена поршня (с кольцами и сепаратором)', 'PLANNED_SERVICE', { hours: 80 }],
    ...CHASSIS,
  ],
  '4T': [
    ['oil', 'Замена моторного масла (с фильтром)', 'PLANNED_SERVICE', { hours: 10 }],
    ['valves', 'Проверка зазоров клапанов', 'PLANNED_SERVICE', { hours: 30 }],
    ['plug', 'Замена свечи зажигания', 'CONSUMABLES', { hours: 60 }],
    ['piston', 'Замена поршня (с кольцами)', 'PLANNED_SERVICE', { hours: 160 }],
    ...CHASSIS,
  ],
};

/**
 * `EXC` counts unless `-F` follows: 300 EXC matches, 350 EXC-F does not. The closing `\b` lets EC
 * 300 in and keeps EC 250F out.
 */
const TWO_STROKES = /\b(EXC(?!-F)|TE|SE|MR|EC \d+\b|RR [23]|Xtrainer|YZ\d+X|2T)/i;

/** The plan that suits a motorcycle, by its model's name. Other vehicles have none. */
export function inferredPlan({ vehicle_type, model }: VehicleRecord): PlanKind | undefined {
  if (vehicle_type !== 'MOTO') return undefined;
  // A motorcycle that the pattern does not match counts as a four-stroke, as WR250F does.
  return TWO_STROKES.test(model ?? '') ? '2T' : '4T';
}
