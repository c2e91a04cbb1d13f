// What the rest of the app asks of the ride engine.
export * from './records';
export {
  discardRecording,
  ensureLiveHealthy,
  getDeviceSnapshot,
  getLastFix,
  getLiveEventId,
  getLiveSendAgeSec,
  getLiveStats,
  getLiveTrack,
  getRecordingMeta,
  isForegroundOnly,
  isLiveActive,
  isLivePaused,
  isTransmitOff,
  isTransmitRevoked,
  pauseLiveTransmission,
  resumeLiveTransmission,
  retargetLive,
  setLiveTransmit,
  setTelemetryHint,
  startLiveTransmission,
  startTrackRecording,
  stopLiveTransmission,
  upgradeToBackground,
  type LastFix,
} from './recorder';
export { rehydrateActiveRecording, resumeOrphanRecording, type OrphanRecording } from './recovery';
export { startRideEngine } from './start';
export {
  attachVehicleLog,
  countPendingTracks,
  deleteFailedTrack,
  deliveries,
  discardOrphanRecording,
  finishActiveRecording,
  hasPendingTracks,
  initTrackSync,
  isOnlyInMemory,
  pendingOverview,
  queuedTrackGpx,
  replyTo,
  retryFailedTrack,
  saveOrphanRecording,
  syncPendingNow,
  trySyncPending,
} from './trackDelivery';
export { postVehicleHours } from './vehicleHours';
