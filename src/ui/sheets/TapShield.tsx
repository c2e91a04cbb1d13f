import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** As long as the second tap of a glove may take. */
const SHIELDED_MS = 700;

/**
 * Over a question that opens under a finger which may still be tapping: for a moment it takes all touches, so that
 * nobody answers what he has not read. Each of these touches begins the moment anew.
 */
export function TapShield() {
  const [isUp, setUp] = useState(true);
  const [taps, setTaps] = useState(0);
  useEffect(() => {
    const timer = setTimeout(() => setUp(false), SHIELDED_MS);
    return () => clearTimeout(timer);
  }, [taps]);
  return isUp ? (
    <View
      style={StyleSheet.absoluteFill}
      onStartShouldSetResponder={() => true}
      onResponderGrant={() => setTaps(taps + 1)}
    />
  ) : null;
}
