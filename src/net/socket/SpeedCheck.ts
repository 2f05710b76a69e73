import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { RequestId } from '../protocol/messages';
import { type SocketClient, SocketState } from './SocketClient';

const SECOND = 1000;

/** Tells the server how fast this device's clock runs; the server may send a player away who hurries it. */
export class SpeedCheck {
  private speedCheckTimer: ReturnType<typeof setInterval> | undefined;
  private speedCheckCount = 0;

  constructor(private readonly client: SocketClient) {}

  start(): void {
    clearInterval(this.speedCheckTimer);
    this.speedCheckCount = 0;
    this.speedCheckTimer = setInterval(() => this.count(), SECOND);
    // Does not keep a program alive that has nothing else to do.
    (this.speedCheckTimer as { unref?(): void }).unref?.();
  }

  private count(): void {
    if (this.client.GetSocketState() !== SocketState.Verified) return;
    this.speedCheckCount++;
    if (this.speedCheckCount !== AppInfo.params.speedUpCheckInterval) return;
    this.client.Rpc(RequestId.speedCheck, { clientInterval: SECOND * this.speedCheckCount }, ({ kick }) => {
      if (kick) platform.reload();
      else this.speedCheckCount = 0;
    });
  }
}
