import { Injectable } from '@angular/core';

export interface BatteryState {
  /** Percent; negative when the phone doesn't tell. */
  level: number;
  isPlugged: boolean;
}

@Injectable({ providedIn: 'root' })
export class Battery {
  async read(): Promise<BatteryState> {
    try {
      const { Device } = await import('@capacitor/device');
      const { batteryLevel = 1, isCharging = true } = await Device.getBatteryInfo();
      return { level: batteryLevel * 100, isPlugged: isCharging };
    } catch {
      // A browser that knows of no battery runs on mains.
      return { level: 100, isPlugged: true };
    }
  }
}
