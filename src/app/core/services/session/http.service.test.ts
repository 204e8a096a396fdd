import { type HttpRequest, HttpRequests, HttpTimeoutError } from '@platform/http';
import { wait } from '@platform/time';
import { fakeCore, FakeCoreOptions, toastTexts } from '@testing/fakes';
import { AuthToken } from '../../models/auth-token';
import { AppService } from '../ui/app.service';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { ErrorLogsService } from './error-logs.service';
import { fateOf, HttpService, type LateRequest } from './http.service';
import { NewsService } from '../live/news.service';
import { SessionService } from './session.service';
import { UserService } from './user.service';

const fresh = { token_type: 'Bearer', access_token: 'new', refresh_token: 'r2', expires_in: 3600 };
const URL = 'https://api.test/thing';

function start(options: FakeCoreOptions = {}, expires_in = 3600) {
  const core = fakeCore(options);
  const app = core.get(AppService);
  const session = core.get(SessionService);
  session.saveToken(new AuthToken({ token_type: 'Bearer', access_token: 'old', refresh_token: 'r1', expires_in }));
  const ended = vi.fn();
  session.envClearSession.subscribe(ended);
  return { ...core, app, session, ended, client: core.get(HttpService) };
}

/** A back end for which the first token has expired, whatever the phone's clock says. */
const onlyFresh = ({ headers }: HttpRequest) =>
  headers!['Authorization'] === 'Bearer new' ? { json: [1] } : { status: 401 };
const renewed = { json: { data: { token: fresh } } };

/** Runs until all that needs no time is done, and tells how a call stands. */
async function state(call: Promise<unknown>): Promise<unknown> {
  let result: unknown = 'pending';
  call.then(
    (value) => (result = { value }),
    (error) => (result = { error }),
  );
  await vi.advanceTimersByTimeAsync(0);
  return result;
}

describe('HttpService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(async () => {
    await vi.advanceTimersByTimeAsync(10000);
    vi.useRealTimers();
  });

  it.each([
    ['its data', { json: { data: [1] } }, { value: [1] }],
    ['the whole when its data says nothing', { json: { data: null, a: 1 } }, { value: { data: null, a: 1 } }],
    ['null for an empty success', {}, { value: null }],
    [
      'the error record, with the status',
      { status: 422, json: { message: 'No' } },
      { error: { message: 'No', status: 422 } },
    ],
    ['a refusal without a body', { status: 400 }, { error: { status: 400 } }],
    ['a refusal that is no record', { status: 409, text: '[1]' }, { error: { status: 409 } }],
    ['a success that is no JSON', { text: '<html>' }, { error: { status: 200 } }],
  ])('answers %s', async (_, answer, expected) => {
    const { client } = start({ answers: { thing: answer } });
    expect(await state(client.post(URL, {}))).toEqual(expected);
  });

  it('tells a refused deletion, and only once what fails together', async () => {
    const { client } = start({ answers: { thing: { status: 409, json: { message: 'There is an open job.' } } } });
    const calls = [state(client.delete(URL)), state(client.delete(URL))];
    expect(await Promise.all(calls)).toEqual(
      Array(2).fill({ error: { message: 'There is an open job.', status: 409 } }),
    );
    expect(toastTexts()).toEqual(['There is an open job.']);
  });

  it.each([
    ['a refusal', { thing: { status: 422, json: { message: 'No' } } }],
    ['a server error', { thing: { status: 500 } }],
    ['too many calls', { thing: { status: 429 } }],
    ['a success that is no JSON', { thing: { text: '<html>' } }],
    ['no answer', { thing: new Error('lost') }],
    ['a failed renewal', { 'refresh-access-token': { status: 500 } }],
    ['a renewal without an answer', { 'refresh-access-token': new Error('lost') }],
    ['no connection', null],
  ])('keeps quiet about %s when it is asked to', async (_, answers) => {
    const { client, app, get, network } = start({ answers: answers ?? {} }, answers && 'thing' in answers ? 3600 : -1);
    if (!answers) network.type = 'none';
    const loader = get(LoadingIndicatorService);
    loader.showLoader();
    expect(await state(client.quietly(() => client.get(URL)))).toHaveProperty('error');
    await vi.advanceTimersByTimeAsync(500);
    expect(toastTexts()).toEqual([]);
    expect(app.isOpenWarning5xEerror || app.isOpenWarningTimeout || app.isOpenWarningNetworkMonitoring).toBe(false);
    expect(loader.isIndicatorShow).toBe(true);
    loader.hideLoader();
  });

  it('keeps its tone for a call that follows later', async () => {
    const { client, app } = start({ answers: { thing: { status: 500 } } });
    const [quiet, loud] = [client.quietly(() => client.inThisTone()), client.inThisTone()];
    await state(quiet(() => client.get(URL)));
    expect(app.isOpenWarning5xEerror).toBe(false);
    await state(loud(() => client.get(URL)));
    expect(app.isOpenWarning5xEerror).toBe(true);
  });

  it('tells a quiet call that the session is gone', async () => {
    const { client, app } = start({ answers: { thing: { status: 401 }, 'refresh-access-token': { status: 401 } } });
    await state(client.quietly(() => client.get(URL)));
    expect(app.isOpenWarningSessionDeleted).toBe(true);
  });

  it('tells the failure of a renewal that a quiet call began and a tapped one waits for', async () => {
    const { client, app } = start({ answers: { 'refresh-access-token': new Error('lost') } }, -1);
    await Promise.all([client.quietly(() => client.get(URL)), client.get(URL)].map(state));
    expect(app.isOpenWarningTimeout).toBe(true);
  });

  it('tells a tapped call of the renewal that a report began, and that got no answer', async () => {
    const { client, app, http } = start({ answers: { 'refresh-access-token': new Error('lost') } }, -1);
    const report = client.quietly(() => client.refreshTocken()).catch(() => 'failed');
    expect(await state(client.post(URL, {}))).toBe('pending');
    expect([await report, app.isOpenWarningTimeout, http.to('thing').length]).toEqual(['failed', true, 0]);
  });

  it('renews an expired token once for all calls', async () => {
    const answers = { 'refresh-access-token': { json: { data: { token: fresh } } } };
    const { client, http, storage } = start({ answers }, -1);
    await Promise.all([client.get(URL), client.get(URL), client.put(URL, {})]);
    expect(http.to('refresh-access-token')).toHaveLength(1);
    expect(http.to('refresh-access-token')[0].headers).not.toHaveProperty('Authorization');
    expect(http.to('thing').map(({ headers }) => headers!['Authorization'])).toEqual(Array(3).fill('Bearer new'));
    expect(JSON.parse(storage.get('token')!).access_token).toBe('new');
  });

  it('keeps the session when the renewal gets no answer, and ends it when it is refused', async () => {
    const { client, app, http, ended } = start({ answers: { 'refresh-access-token': new Error('lost') } }, -1);
    const calls = [client.get(URL), client.get(URL)].map(state);
    expect(await calls[0]).toBe('pending');
    expect(await calls[1]).toBe('pending');
    app.envCloseWarningTimeout.emit();
    expect(ended).not.toHaveBeenCalled();

    http.answers = { 'refresh-access-token': { status: 401 } };
    expect(await state(client.get(URL))).toEqual({ error: undefined });
    expect(ended).toHaveBeenCalledTimes(1);
    expect(http.to('thing')).toHaveLength(0);
  });

  it('drops a renewed token that comes after the end of the session', async () => {
    let answer = (_: object) => {};
    const late = () => new Promise<object>((resolve) => (answer = resolve));
    const { client, session, storage } = start({ answers: { 'refresh-access-token': late } }, -1);
    const call = client.get(URL).catch(() => 'refused');
    await vi.advanceTimersByTimeAsync(0);
    session.removeSession();
    answer({ json: { token: fresh } });
    await vi.advanceTimersByTimeAsync(1000);
    expect(await call).toBe('refused');
    expect(session.token).toBeUndefined();
    expect(storage.get('token')).toBeNull();
  });

  it.each([
    ['before the next call', 21_000],
    ['while the next call renews the old token', 26_000],
  ])('takes a renewal that succeeds after its time-out, %s', async (_, arrival) => {
    const renew = async ({ late, body }: HttpRequest) => {
      await wait(20_000);
      const isFirst = http.to('refresh-access-token').length === 1;
      if (!isFirst) return { status: String(body).includes('"old"') ? 401 : 500 };
      late!(
        wait(arrival - 20_000).then(() => ({
          status: 200,
          text: JSON.stringify({ token: fresh }),
          headers: new Headers(),
        })),
      );
      return new HttpTimeoutError();
    };
    const { client, app, http, ended } = start(
      { answers: { 'refresh-access-token': renew, thing: { json: [1] } } },
      -1,
    );
    void state(client.get(URL));
    await vi.advanceTimersByTimeAsync(20_000);
    app.envCloseWarningTimeout.emit();
    await vi.advanceTimersByTimeAsync(2000);
    const next = client.get(URL);
    await vi.advanceTimersByTimeAsync(20_000);
    expect(await state(next)).toEqual({ value: [1] });
    expect(http.to('thing').map(({ headers }) => headers!['Authorization'])).toEqual(['Bearer new']);
    expect([ended.mock.calls.length, toastTexts()]).toEqual([0, []]);
  });

  it('gives the answer for one user to no other', async () => {
    let answer = (_: object) => {};
    const late = () => new Promise<object>((resolve) => (answer = resolve));
    const { client, session, app } = start({ answers: { thing: late } });
    const call = client.get(URL).catch(() => 'refused');
    await vi.advanceTimersByTimeAsync(0);
    session.removeSession();
    session.saveToken(new AuthToken(fresh));
    answer({ status: 401 });
    // The pages go first: one that is still in view could answer the failure by leading elsewhere.
    expect(await state(call)).toBe('pending');
    await vi.advanceTimersByTimeAsync(1000);
    expect(await call).toBe('refused');
    expect(app.isOpenWarningSessionDeleted).toBe(false);
  });

  it.each(['refresh-access-token', 'thing', 'news'])(
    'shows the next user nothing of a %s that still hangs',
    async (path) => {
      const { client, session, app } = start(
        { answers: { [path]: () => wait(20000).then(() => new Error('late')) } },
        -1,
      );
      if (path === 'thing') session.saveToken(new AuthToken(fresh));
      void state(path === 'news' ? client.getForeign('https://news.test/news') : client.get(URL));
      await vi.advanceTimersByTimeAsync(0);
      session.removeSession();
      session.saveToken(new AuthToken(fresh));
      await vi.advanceTimersByTimeAsync(30000);
      expect(app.isOpenWarningTimeout).toBe(false);
    },
  );

  it('lets a request go on after its time-out, and tells its end to who would send it again', async () => {
    const { client, app } = start({
      answers: {
        thing: async ({ late }) => {
          late!(wait(50000).then(() => ({ status: 200, text: '[1]', headers: new Headers() })));
          return new HttpTimeoutError();
        },
      },
    });
    let open!: LateRequest;
    void state(client.postOnce(URL, {}, (late) => (open = late)));
    await vi.advanceTimersByTimeAsync(25000);
    app.envCloseWarningTimeout.emit();
    const ends = [state(open.end())];
    await vi.advanceTimersByTimeAsync(20000);
    expect(app.isOpenWarningTimeout).toBe(true);
    app.envCloseWarningTimeout.emit();
    ends.push(state(open.end()));
    await vi.advanceTimersByTimeAsync(5000);
    expect(await state(open.end())).toEqual({ value: true });
    expect(app.isOpenWarningTimeout).toBe(false);
  });

  it.each([0, 20000])(
    'lets nobody wait for a late request beyond the session, %i ms after its time-out',
    async (ms) => {
      const late = async (request: HttpRequest) => {
        request.late!(new Promise(() => {}));
        return new HttpTimeoutError();
      };
      const { client, session, app } = start({ answers: { thing: late } });
      let open!: LateRequest;
      void state(client.postOnce(URL, {}, (request) => (open = request)));
      await vi.advanceTimersByTimeAsync(20000 + ms);
      app.envCloseWarningTimeout.emit();
      const end = open.end().catch(fateOf);
      session.removeSession();
      await vi.advanceTimersByTimeAsync(30000);
      expect([await end, app.isOpenWarningTimeout]).toEqual(['lost', false]);
    },
  );

  it('renews a refused token once for all calls, and sends each of them once more without a word', async () => {
    const { client, http, app, ended } = start({ answers: { thing: onlyFresh, 'refresh-access-token': renewed } });
    const calls = [client.get(URL), client.postOnce(URL, { pay: 5 }), client.quietly(() => client.put(URL, {}))];
    expect(await Promise.all(calls.map(state))).toEqual(Array(3).fill({ value: [1] }));
    expect([http.to('refresh-access-token').length, http.to('thing').length]).toEqual([1, 6]);
    expect(http.to('POST https://api.test/thing').map(({ body }) => body)).toEqual(Array(2).fill('{"pay":5}'));
    expect([ended.mock.calls.length, app.isOpenWarningSessionDeleted, toastTexts()]).toEqual([0, false, []]);
  });

  it('sends a call again that was on its way while another one renewed the token', async () => {
    const slow = (request: HttpRequest) => wait(1000).then(() => onlyFresh(request));
    const { client, session, http } = start({ answers: { slow, 'refresh-access-token': renewed } });
    const call = client.get('https://api.test/slow');
    await vi.advanceTimersByTimeAsync(500);
    session.token!.expires_in_data = new Date(0);
    await client.get(URL);
    await vi.advanceTimersByTimeAsync(1500);
    expect([await state(call), http.to('refresh-access-token').length]).toEqual([{ value: [1] }, 1]);
  });

  it('ends the session when a renewed token is refused too', async () => {
    const { client, app, http, ended } = start({
      answers: { thing: { status: 401 }, 'refresh-access-token': renewed },
    });
    expect(await state(client.quietly(() => client.get(URL)))).toBe('pending');
    app.envCloseSessionDeleted.emit();
    await vi.advanceTimersByTimeAsync(0);
    expect([http.to('thing').length, ended.mock.calls.length]).toEqual([2, 1]);
  });

  it.each([new Error('lost'), { status: 503 }])(
    'keeps the session when a refused token cannot be renewed (%o)',
    async (failure) => {
      const { client, app, http, ended } = start({ answers: { thing: onlyFresh, 'refresh-access-token': failure } });
      const calls = [client.post(URL, {}), client.quietly(() => client.get(URL))].map((call) => call.catch(fateOf));
      await vi.advanceTimersByTimeAsync(0);
      app.envCloseWarningTimeout.emit();
      expect(await Promise.all(calls)).toEqual(['unsent', 'unsent']);
      http.answers['refresh-access-token'] = renewed;
      expect(await state(client.get(URL))).toEqual({ value: [1] });
      expect([ended.mock.calls.length, app.isOpenWarningSessionDeleted]).toEqual([0, false]);
    },
  );

  it.each([400, 403, 422])('ends the session when a refused token is renewed in vain (%i)', async (status) => {
    const refusal = { status, json: { message: 'invalid_grant' } };
    const { client, app } = start({ answers: { thing: onlyFresh, 'refresh-access-token': refusal } });
    await state(client.get(URL));
    expect([app.isOpenWarningSessionDeleted, toastTexts()]).toEqual([true, []]);
  });

  it.each([
    ['refused', 3600],
    ['expired', -1],
  ])(
    'tells the end of a session only once, though calls follow while a slow log-out runs (%s token)',
    async (_, life) => {
      const refused = { status: 401 };
      const logout = () => wait(5000).then(() => ({}));
      const { client, app, get, http, session } = start(
        { answers: { thing: refused, 'refresh-access-token': refused, logout } },
        life,
      );
      get(UserService);
      void state(client.get(URL));
      await vi.advanceTimersByTimeAsync(0);
      app.envCloseSessionDeleted.emit();
      await vi.advanceTimersByTimeAsync(2000);
      const told = toastTexts().length;
      await state(client.get(URL));
      expect([http.to('logout').length, !!session.token]).toEqual([1, true]);
      expect([app.isOpenWarningSessionDeleted, toastTexts().length]).toEqual([false, told]);
    },
  );

  it('waits for the line before it sends again, but not beyond the session', async () => {
    const { client, app, session, network, http } = start({
      answers: {
        thing: (request) => {
          network.type = 'none';
          return onlyFresh(request);
        },
        'refresh-access-token': renewed,
      },
    });
    const calls = [client.post(URL, 1), client.quietly(() => client.post(URL, 2))].map((call) => call.catch(fateOf));
    expect(await state(calls[1])).toEqual({ value: 'unsent' });
    expect([await state(calls[0]), app.isOpenWarningNetworkMonitoring]).toEqual(['pending', true]);
    session.removeSession();
    session.saveToken(new AuthToken(fresh));
    network.type = 'wifi';
    app.envCloseWarningNetworkMonitoring.emit();
    await vi.advanceTimersByTimeAsync(1000);
    expect(http.to('thing')).toHaveLength(2);
  });

  it('takes a 401 after the time-out for a plain refusal', async () => {
    const late = async (request: HttpRequest) => {
      request.late!(wait(1000).then(() => ({ status: 401, text: '', headers: new Headers() })));
      return new HttpTimeoutError();
    };
    const { client, app, http } = start({ answers: { thing: late, 'refresh-access-token': renewed } });
    let open!: LateRequest;
    void state(client.postOnce(URL, {}, (request) => (open = request)));
    await vi.advanceTimersByTimeAsync(0);
    const fate = open.answer.catch(fateOf);
    await vi.advanceTimersByTimeAsync(1000);
    expect([await fate, http.to('thing').length, app.isOpenWarningSessionDeleted]).toEqual(['refused', 1, false]);
  });

  it('sends what goes around it once more too, but never with the token of the next user', async () => {
    const { client, session, get } = start({ answers: { thing: onlyFresh, 'refresh-access-token': renewed } });
    const send = () => get(HttpRequests).send({ method: 'PUT', url: URL, headers: client.getHeaders() });
    expect(await client.sendRenewed(send)).toMatchObject({ status: 200 });

    session.saveToken(new AuthToken({ ...fresh, access_token: 'old' }));
    const upload = client.sendRenewed(send);
    session.startSession(new AuthToken(fresh));
    expect(await upload).toMatchObject({ status: 401 });
  });

  it('waits for the dialog before a 401 ends the session', async () => {
    const { client, app, ended } = start({
      answers: {
        thing: { status: 401 },
        'refresh-access-token': { status: 401 },
        login: { status: 401, json: { error: 'Wrong' } },
      },
    });
    const call = client.get(URL);
    expect(await state(call)).toBe('pending');
    expect(ended).not.toHaveBeenCalled();
    app.envCloseSessionDeleted.emit();
    expect(await state(call)).toEqual({ error: { message: 'Session was deleted!' } });
    expect(ended).toHaveBeenCalledTimes(1);

    expect(await state(client.post('https://api.test/login', {}, true))).toEqual({
      error: { error: 'Wrong', status: 401 },
    });
    expect(ended).toHaveBeenCalledTimes(1);
  });

  it('counts as lost what was on its way when the app became outdated', async () => {
    const { client } = start({ answers: { thing: { status: 406 }, pay: () => wait(100).then(() => ({ json: {} })) } });
    const payment = client.post('https://api.test/pay', {}).catch(fateOf);
    await state(client.get(URL));
    await vi.advanceTimersByTimeAsync(100);
    expect(await payment).toBe('lost');
  });

  it('goes silent for good once the app is outdated', async () => {
    const { client, http, visited } = start({ answers: { thing: { status: 406 } } });
    expect(await state(client.get(URL))).toEqual({ error: undefined });
    expect(visited).toEqual(['new-app-version']);
    expect(await state(client.get(URL))).toEqual({ error: undefined });
    expect(http.to('thing')).toHaveLength(1);
  });

  it.each([401, 406])('keeps token and session out of the news, also at a %i', async (status) => {
    const { get, http, app, ended } = start({ answers: { '/10/0': { status } } }, -1);
    expect(await state(get(NewsService).getNews())).toEqual({ error: { status } });
    expect(http.to('/10/0')[0].headers).toEqual({ Accept: 'application/json' });
    expect(http.to('refresh-access-token')).toHaveLength(0);
    expect([app.isNewAppVersion, app.isOpenWarningSessionDeleted, ended.mock.calls.length]).toEqual([false, false, 0]);
  });

  it('logs failures without secrets, at any depth', async () => {
    const { client, get, http } = start({
      answers: { thing: { status: 422, json: { token: { access_token: 'S' } } } },
    });
    get(ErrorLogsService);
    const body = { ssn: 'S', pin: 'S', name: 'Ann', bankAccount: { accountNumber: 'S' }, list: [{ pay_cvv: 'S' }] };
    const papers = { licenses: ['S'], mediaMilitaryIdPaths: ['S'], driverConsentSign: 'S', registrationSign: 'S' };
    await state(client.put(URL, { ...body, ...papers }));
    const log = JSON.parse(http.to('error-logs-app-notoken')[0].body as string);
    expect(log).toMatchObject({ userUuid: null, method: 'PUT', request: '{"name":"Ann","list":[{}]}' });
    expect(JSON.parse(log.response)).toMatchObject({ statusCode: 422, content: { token: {} } });
    expect(log.response).not.toContain('"S"');
  });
});
