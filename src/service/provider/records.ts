import { type Id, type Sent } from '@/core/api/record';

export type ProviderContacts = Sent<{
  telegram: string;
  vk: string;
  whatsapp: string;
  phone: string;
  site: string;
}>;

export type ProviderService = { id: Id } & Sent<{
  type: string;
  title: string;
  description: string;
  price: number;
  priceUnit: string;
  /** The largest group, in people. */
  maxGroup: number;
}>;

/** A guide, a trainer, a workshop or a base. */
export type ProviderRecord = { id: Id } & Sent<{
  name: string;
  role: string;
  city: string;
  bio: string;
  avatarUrl: string;
  rating: number;
  /** The rating is taken from open sources, and not from our reviews. */
  ratingExternal: boolean;
  reviews: number;
  priceFrom: number;
  /** Whether an owner has confirmed the card. Absent is neither. */
  claimed: boolean;
  contactsLocked: boolean;
  contacts: ProviderContacts;
  services: ProviderService[];
}>;

export type ProviderReview = { id: Id; rating: number } & Sent<{
  userName: string;
  avatarUrl: string;
  text: string;
  createdAt: string;
}>;

/** The answer of `GET /providers/{id}`. */
export type ProviderDetail = Sent<{
  provider: ProviderRecord;
  spots: { id: Id; name: string }[];
  reviews: ProviderReview[];
  canReview: boolean;
  myReview: Sent<{ rating: number; text: string }>;
  /** "pending" while the user's claim of the card is being checked. */
  myClaim: string;
}>;
