/*
 * Feeds scripts made by `pushScript` to `RobotService` and plays the screens that answer it. `run`
 * starts a script, `asked` collects the steps that the robot hands to a screen, and `tell` reports
 * a step as done, without which the next one doesn't come. Navigation shows in `visited` instead.
 */
import { fakeCore } from '@testing/fakes';
import { pushScript } from './push-script';
import { AppService, RobotStep } from '../ui/app.service';
import { DriverService } from '../drivers/driver.service';
import { RobotService } from './robot.service';
import { SessionService } from '../session/session.service';

/**
 * The second part of the type, 'any', names neither side, so `role` has to decide. The uuid must
 * not be empty, or there is no script.
 */
const chat = (jobUuid: string, role = 'customer') =>
  pushScript({ type: 'chat.any.newMessage', jobUuid, role, chatId: '2' })!.steps;

function start(typeLogin = 'consumer') {
  const driver = { enterDriverSide: vi.fn(), leaveDriverSide: vi.fn() };
  const core = fakeCore({ stored: { typeLogin }, providers: [{ provide: DriverService, useValue: driver }] });
  const app = core.get(AppService);
  const robot = core.get(RobotService);
  const asked: RobotStep[] = [];
  app.envGoItemRobot.subscribe((step) => asked.push(step));
  // The run is not awaited, because the later steps need `tell`, which a test calls only
  // afterwards.
  const run = async (steps: RobotService['algorutm']) => {
    robot.algorutm = steps;
    void robot.runAlgorutm();
    await settle();
  };
  const tell = async (step: RobotStep) => {
    app.envEndItemRobot.emit(step);
    await settle();
  };
  return { ...core, app, robot, asked, run, tell, driver };
}

/**
 * A timer fires after the pending promise callbacks, so the robot has gone as far as it can by
 * then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const timeline = (uuid: string): RobotStep => ({ type: 'goRoute', routArr: ['job_timeline_consumer_page', uuid] });

describe('RobotService', () => {
  it('takes each step when the screen before has told that it stands', async () => {
    const { run, tell, visited, asked, robot } = start();
    await run(chat('j'));
    expect(visited).toEqual(['job_timeline_consumer_page/j']);
    // The same page for another job doesn't count: the route has to match with its uuid.
    await tell(timeline('other'));
    expect(asked).toEqual([]);
    await tell(timeline('j'));
    expect(asked).toEqual([{ type: 'openChat' }]);
    await tell({ type: 'openChat' });
    await tell({ type: 'selectTabChat' });
    expect(asked).toEqual([{ type: 'openChat' }, { type: 'selectTabChat', chatId: '2' }]);
    expect(robot.algorutm).toEqual([]);
  });

  it('changes to the side that the notification is for', async () => {
    const { run, storage, driver } = start('driver');
    await run(chat('j', 'customer'));
    expect(driver.leaveDriverSide).toHaveBeenCalledOnce();
    expect(storage.get('typeLogin')).toBe('consumer');
    expect(driver.enterDriverSide).not.toHaveBeenCalled();
    // The customer's script has just stored 'consumer', so this one has to change sides again.
    await run(chat('j', 'driver'));
    expect(driver.enterDriverSide).toHaveBeenCalledOnce();
  });

  // Both scripts ask for `clearHistory: true`; for the customer another value reaches `goRoute`,
  // as its third argument.
  it.each([
    ['customer', 'aboveWork'],
    ['driver', true],
  ])('for a message to the %s clears the history of the customer: %s', async (role, cleared) => {
    const { app, run } = start();
    const go = vi.spyOn(app, 'goRoute');
    await run(chat('j', role));
    expect(go.mock.calls.map(([, , clearHistory]) => clearHistory)).toEqual([cleared]);
  });

  it('lets an older script end where a newer one starts', async () => {
    const { run, tell, visited, asked } = start();
    await run(chat('old'));
    // This script is a single `goRoute`. If the old one were still alive, the report for 'old'
    // would bring its `openChat`.
    await run(pushScript({ type: 'job.consumer.jobUpdated', jobUuid: 'new' })!.steps);
    await tell(timeline('old'));
    expect(asked).toEqual([]);
    expect(visited).toHaveLength(2);
  });

  it('ends with the session', async () => {
    const { get, run, tell, asked } = start();
    await run(chat('j'));
    // The report that would have led to `openChat` comes after the session is gone.
    get(SessionService).removeSession();
    await tell(timeline('j'));
    expect(asked).toEqual([]);
  });
});
