import { type Id, type Sent } from '@/core/api/record';

import { type ServiceRequestStatus } from './serviceRequest';

export type VehicleType = 'MOTO' | 'QUAD' | 'BUGGY' | 'SNOW' | 'BIKE';

export type CostCategory =
  | 'PLANNED_SERVICE'
  | 'CONSUMABLES'
  | 'FUEL'
  | 'TUNING'
  | 'REPAIR'
  | 'SUSPENSION'
  | 'STORAGE'
  | 'GEAR'
  | 'OTHER';

/** The two-stroke and the four-stroke maintenance plan. */
export type PlanKind = '2T' | '4T';

/** A vehicle's model in the parts catalogue. */
export type CatalogModel = { slug: string } & Sent<{
  brand: string;
  brand_title: string;
  name: string;
  year: number;
  market: string;
  moto_type: string;
  /** On a vehicle; the model's own page calls it `image_url`. */
  image: string;
  image_url: string;
}>;

/** A vehicle of the rider's garage. */
export type VehicleRecord = { id: string } & Sent<{
  publicName: string;
  brand: string;
  model: string;
  /** Some replies call it `type`: read it through `vehicleTypeOf`. */
  vehicle_type: string;
  type: string;
  year: number;
  vin: string;
  /** A day, or a whole timestamp. */
  purchaseDate: string;
  /** Engine hours at the purchase. */
  purchaseMileage: number;
  /** Engine hours. Some replies call them `hours` or `motoHours`. */
  totalHours: number;
  hours: number;
  motoHours: number;
  is_default: boolean;
  /** "SOLD" for one that the rider has no more. */
  status: string;
  isForSale: boolean;
  salePrice: number;
  saleDescription: string;
  // The last three come in the garage list only.
  parts: Sent<{ model: CatalogModel; supported: boolean }>;
  reminders: MaintenanceReminder[];
  serviceRequest: { status: ServiceRequestStatus };
}>;

/** A work of a maintenance plan, or one of the owner's own. The server reckons when it is due. */
export type MaintenanceReminder = { id: Id; title: string } & Sent<{
  category: CostCategory;
  /** Only on the works of a plan. */
  planKey: string;
  /** A work with it goes by engine hours, one without by the calendar. */
  intervalHours: number;
  intervalMonths: number;
  /** 0 or less: due, or overdue. */
  dueInHours: number;
  dueDate: string;
  isActive: boolean;
}>;

/** An entry of the service book. */
export type ServiceRecord = { id: string } & Sent<{
  category: CostCategory;
  executor: 'SELF' | 'SERVICE' | 'MECHANIC';
  executorName: string;
  /** Begins with YYYY-MM-DD. */
  date: string;
  motoHoursAtService: number;
  partsCost: number;
  laborCost: number;
  amount: number;
  description: string;
  /** The works that it fulfilled. One without an id belongs to no `MaintenanceReminder`. */
  works: Sent<{ id: Id; title: string }>[];
  // An entry that is read alone: its engine hours under another name, and its vehicle's name.
  hours: number;
  motoTitle: string;
}>;

/** A vehicle that another owner offers to hand over. */
export type TransferOffer = { id: Id } & Sent<{
  publicName: string;
  brand: string;
  model: string;
  fromName: string;
  fromPhone: string;
  salePrice: number;
}>;

/** The answer of `GET /garage`. */
export type GarageSummary = Sent<{
  motorcycles: VehicleRecord[];
  incomingTransfers: TransferOffer[];
  /** Workshops that ask for a service book, and work orders that they have sent for it. */
  serviceAccess: Sent<{ requests: number; offers: number; serviceName: string }>;
  /** Requests that wait for this user's answer as their executor. */
  serviceRequests: Sent<{ incoming: number }>;
}>;

/** A vehicle's engine hours are the sum of its counters. */
export type HoursCounter = { id: Id } & Sent<{ name: string; hours: number | string }>;

export type Expenses = Sent<{
  stats: { category: CostCategory; total: number }[];
  total: number;
  costPerHour: number;
  /** `month` is YYYY-MM. */
  byMonth: { month: string; total: number }[];
}>;

/** The answer of `GET /garage/{id}?full=1`. */
export type FullVehicle = Sent<{
  motorcycle: VehicleRecord;
  counters: HoursCounter[];
  /** The works that are on, the plan that suits the vehicle, and the works that are off. */
  reminders: Sent<{ reminders: MaintenanceReminder[]; inferred: PlanKind; disabled: MaintenanceReminder[] }>;
  service: Sent<{ records: ServiceRecord[] }>;
  expenses: Expenses;
}>;

/** The body of `POST /garage` and of `PUT /garage/{id}`. */
export type VehiclePayload = {
  vehicleType: VehicleType;
  publicName: string;
  brand: string;
  model: string | null;
  vin: string | null;
  purchaseDate: string | null;
  year: number | null;
  purchaseMileage: number | null;
};
