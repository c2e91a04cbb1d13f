import { type Id, type Sent } from '@/core/api/record';

export type MerchItem = { id: Id } & Sent<{
  title: string;
  description: string;
  category: string;
  /** Whole roubles for one piece. 0 is not given. */
  price: number;
  /** As the organiser has typed them: "S, M, L, XL". */
  sizes: string;
  imageUrl: string;
  supplierUrl: string;
  /** How many orders it has. */
  orders: number;
}>;

export type MerchStatus = 'NEW' | 'ACCEPTED' | 'ORDERED' | 'DONE' | 'CANCELLED';

export type MerchOrder = { id: Id; itemId: Id } & Sent<{
  userName: string;
  title: string;
  size: string;
  qty: number;
  comment: string;
  phone: string;
  /** Of one piece. */
  price: number;
  createdAt: string;
  status: MerchStatus;
}>;

/** GET /teams/:id/merch */
export type MerchReply = Sent<{
  items: MerchItem[];
  myOrders: MerchOrder[];
  canManage: boolean;
  pendingOrders: number;
}>;

/** GET /teams/:id/merch-orders */
export type OrdersReply = Sent<{ orders: MerchOrder[] }>;
