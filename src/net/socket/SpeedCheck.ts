import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { showNotice } from '../notice';
import { RequestId } from '../protocol/messages';
import { type SocketClient, SocketState } from './SocketClient';

const SECOND = 1000;

/** Reports the speed of the device clock to the server, which can disconnect players who manipulate it. */
export class SpeedCheck {
  private speedCheckTimer: ReturnType<typeof setInterval> | undefined;
  private speedCheckCount = 0;

  constructor(private readonly client: SocketClient) {}

  start(): void {
    clearInterval(this.speedCheckTimer);
    this.speedCheckCount = 0;
    this.speedCheckTimer = setInterval(() => this.count(), SECOND);
    // In Node.js, this timer alone must not keep the program running.
    (this.speedCheckTimer as { unref?(): void }).unref?.();
  }

  private count(): void {
    if (this.client.GetSocketState() !== SocketState.Verified) return;
    this.speedCheckCount++;
    if (this.speedCheckCount !== AppInfo.params.speedUpCheckInterval) return;
    this.client.Rpc(RequestId.speedCheck, { clientInterval: SECOND * this.speedCheckCount }, ({ kick, reason }) => {
      if (kick && reason) {
        // The game must not go on below the notice.
        this.client.endSession();
        showNotice(
          () => reason,
          () => platform.reload(),
        );
      } else if (kick) platform.reload();
      else this.speedCheckCount = 0;
    });
  }
}
