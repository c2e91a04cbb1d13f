import { type VehiclePayload, type VehicleRecord, type VehicleType } from '../records';
import { hoursField, typedHours, typedWhole } from '../typed';
import { vehicleTypeOf } from '../vehicleTypes';
import { makeOf } from './makes';

export type VehicleValues = {
  vehicleType: VehicleType;
  brand: string;
  /** The brand is typed, and not picked. */
  customBrand: boolean;
  model: string;
  year: string;
  vin: string;
  /** YYYY-MM-DD */
  purchaseDate: string;
  purchaseMileage: string;
};

/** What the form opens with. */
export function valuesOf(moto: VehicleRecord | null | undefined): VehicleValues {
  const vehicleType = vehicleTypeOf(moto);
  const brand = moto?.brand ?? '';
  return {
    vehicleType,
    brand,
    customBrand: brand !== '' && !makeOf(vehicleType, brand),
    model: moto?.model ?? '',
    year: moto?.year ? String(moto.year) : '',
    vin: moto?.vin ?? '',
    purchaseDate: moto?.purchaseDate?.split('T')[0] ?? '',
    purchaseMileage: moto?.purchaseMileage ? hoursField(moto.purchaseMileage) : '',
  };
}

/** Null without a brand, the one thing that must be given. */
export function payloadOf(values: VehicleValues): VehiclePayload | null {
  const brand = values.brand.trim();
  const model = values.model.trim();
  if (!brand) return null;
  return {
    vehicleType: values.vehicleType,
    publicName: `${brand} ${model}`.trim(),
    brand,
    model: model || null,
    vin: values.vin || null,
    purchaseDate: values.purchaseDate || null,
    year: typedWhole(values.year),
    purchaseMileage: typedHours(values.purchaseMileage),
  };
}
