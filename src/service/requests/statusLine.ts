import { executorStatus, ownerStatus } from '@/garage/requestTexts';
import { type ServiceRequest } from '@/garage/serviceRequest';

import { type Side, sideOf } from './moves';

export const statusLineOf = (request: ServiceRequest, side: Side = sideOf(request)) =>
  side === 'owner' ? ownerStatus(request) : executorStatus(request);
