/*
 * Opens the warnings as dialogs under fake timers and checks that the close event of each comes
 * once, whether the button is tapped or the dialog is destroyed. The table pairs a component with
 * its button's label and its event; `open` listens to that event before the card is there and
 * returns what was heard along with the dialog's handles.
 */
import { EventEmitter, Type } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { openDialog } from '@testing/open-dialog';
import { HWarning5xxErrorComponent } from './warning-5xx-error.component';
import { HWarningNetworkMonitoringComponent } from './warning-network-monitoring.component';
import { HWarningSessionDeletedComponent } from './warning-session-deleted.component';
import { HWarningTimeoutComponent } from './warning-timeout.component';

type CloseEvent = (app: AppService) => EventEmitter<void>;
const WARNINGS: [Type<unknown>, string, CloseEvent][] = [
  [HWarningNetworkMonitoringComponent, 'OK', (app) => app.envCloseWarningNetworkMonitoring],
  [HWarningTimeoutComponent, 'try again', (app) => app.envCloseWarningTimeout],
  [HWarningSessionDeletedComponent, 'ok', (app) => app.envCloseSessionDeleted],
  [HWarning5xxErrorComponent, 'ok', (app) => app.envCloseWarning5xEerror],
];

describe('app-wide warnings', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  async function open(type: Type<unknown>, closeEvent: CloseEvent) {
    const dialog = openDialog(type);
    const heard: string[] = [];
    // The count of answers at that moment records the order: 0 means that the event came before
    // the dialog closed.
    closeEvent(dialog.get(AppService)).subscribe(() => heard.push(`closed before ${dialog.answers.length} answers`));
    // The card is rendered after 300 ms; before that there is no button to tap.
    await vi.advanceTimersByTimeAsync(300);
    dialog.fixture.detectChanges();
    return { ...dialog, heard };
  }

  it.each(WARNINGS)('%o releases whoever waits once, and before it closes', async (type, label, closeEvent) => {
    const { fixture, answers, heard, tap } = await open(type, closeEvent);
    tap(label);
    // Destroying after the tap releases a second time, which must not be heard.
    fixture.destroy();
    expect(answers).toEqual([undefined]);
    expect(heard).toEqual(['closed before 0 answers']);
  });

  it.each(WARNINGS)('%o releases whoever waits when it is taken away', async (type, _, closeEvent) => {
    const { fixture, heard } = await open(type, closeEvent);
    fixture.destroy();
    expect(heard).toHaveLength(1);
  });

  it('stays while there is no connection, and goes by itself when it is back', async () => {
    // Relies on the network warning being the first entry of the table.
    const [type, label, closeEvent] = WARNINGS[0];
    const { network, answers, heard, tap } = await open(type, closeEvent);
    // The tap reads `network.type`, while closing by itself takes an event, so the test provides
    // both.
    network.type = 'none';
    network.changes.next('none');
    tap(label);
    expect(answers).toEqual([]);
    network.type = 'mobile';
    network.changes.next('mobile');
    expect(answers).toHaveLength(1);
    expect(heard).toHaveLength(1);
  });
});
