/*
 * Drives the profile editor through its rendered page and judges it by the requests sent, the
 * warnings given and whether it stays open. The cases cover saving, locked names, failed loads, a
 * photo still on its way and the deletion of the account. They share one stored user, and a case
 * states only how its own user differs.
 */
import { dayText } from '@core/models/dates';
import type { Json } from '@core/models/json';
import { CameraService } from '@core/services/media/camera.service';
import { MediaService, type UploadAnswer } from '@core/services/media/media.service';
import { SessionService } from '@core/services/session/session.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import type { Picture } from '@platform/images';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { addDays, subYears } from 'date-fns';
import { EditProfilePageComponent } from './edit-profile-page.component';

const stored = {
  uuid: 'me',
  firstName: 'Ann',
  lastName: 'Lee',
  dob: '1990-03-01',
  gender: 'female',
  email: 'ann@example.com',
  phone: '6025550100',
};
const UPDATE = 'auth-consumer/update';

/**
 * The session and the profile call get the same user, with the differences laid over the stored
 * one. Answers from the options are spread last, so a case can replace the profile answer, as the
 * failed load does.
 */
function openEditor(differs: Json = {}, options: ScreenOptions = {}) {
  const user = { ...stored, ...differs };
  return openScreen(EditProfilePageComponent, {
    ...options,
    user,
    answers: { 'main/user': { json: { data: user } }, ...options.answers },
  });
}
type Editor = Awaited<ReturnType<typeof openEditor>>;

/**
 * The bodies of the update calls in the order sent; an empty list shows that a save was held back.
 */
const saved = ({ http }: Editor) => http.to(UPDATE).map(({ body }) => JSON.parse(body as string));
/**
 * A birth date whose 18th birthday lies that many days from today: 0 is just old enough, 1 is a
 * day too young.
 */
const turns18In = (days: number) => dayText(addDays(subYears(new Date(), 18), days));

async function deleteAccount(screen: Editor): Promise<void> {
  await screen.tap('Delete account');
  const box = screen.element.querySelector<HTMLInputElement>('h-message-modal input')!;
  box.value = 'DELETE';
  // Assigning a value from script fires no event, so the input event is sent by hand before the
  // button is tapped.
  box.dispatchEvent(new Event('input'));
  await screen.settle();
  await screen.tap('Yes delete');
}

describe('the profile editor', () => {
  // The spies sit on class prototypes and would otherwise last into the following cases.
  afterEach(() => vi.restoreAllMocks());

  // Only the named keys are compared. The phone 16025550100 loses its leading 1, an empty gender
  // falls back to the first choice and goes out as male, and missing optional texts go out as
  // null.
  it.each([
    [{}, { gender: 'female', phone: '6025550100', middleName: null, landline: null, profileImagePath: null }],
    [
      { phone: '16025550100', gender: '' },
      { phone: '6025550100', gender: 'male' },
    ],
    [{ dob: turns18In(0) }, { dob: turns18In(0) }],
  ])('saves %j as %j', async (differs, body) => {
    const screen = await openEditor(differs);
    await screen.tap('Save');
    expect(saved(screen)).toMatchObject([body]);
    expect(screen.isOpen()).toBe(false);
  });

  // Rows with two faults pin the order of the checks: a driver hears of the photo before the first
  // name, and the first name comes before the email, which comes before the phone. An unreadable
  // date gets the same text as one that is too young.
  it.each([
    [{ firstName: '' }, 'driver', 'You must include a profile image.'],
    [{ firstName: '', email: '' }, 'consumer', 'Please enter first name.'],
    [{ dob: turns18In(1) }, 'consumer', 'You must be 18 years or older'],
    [{ dob: 'soon' }, 'consumer', 'You must be 18 years or older'],
    [{ email: 'ann@', phone: null }, 'consumer', 'Please enter email.'],
    [{ phone: '602555010' }, 'consumer', 'Please enter phone.'],
  ] as const)('refuses %j of a %s: %s', async (differs, role, text) => {
    const warn = vi.spyOn(FeedbackNotifier.prototype, 'warningTextField').mockResolvedValue();
    const screen = await openEditor(differs, { role });
    await screen.tap('Save');
    // The whole list is compared, so a second warning in the same attempt would fail the case.
    expect(warn.mock.calls.map(([, told]) => told)).toEqual([text]);
    expect(saved(screen)).toEqual([]);
  });

  // The middle name is empty too but optional, so it stays locked; only the empty last name can be
  // filled in.
  it('locks the names of a checked driver, but for a required one that is missing', async () => {
    const { element } = await openEditor({ lastName: '', driver: { checkrId: 'c1' } });
    const locked = [...element.querySelectorAll('input')].filter((field) => field.readOnly);
    expect(locked.map((field) => field.placeholder)).toEqual(['Your first name', 'Your Middle name']);
  });

  it('shows no form after a failed load, and takes the loader of the driver check away', async () => {
    const screen = await openEditor(
      {},
      {
        data: { type: 'load' },
        answers: { 'main/user': { status: 422 } },
        before: ({ get }) => get(LoadingIndicatorService).showLoader(),
      },
    );
    expect(screen.element.querySelector('form')).toBeNull();
    expect(screen.hasLoader()).toBe(false);
  });

  it('stays when only the reload failed, and can be saved again', async () => {
    const screen = await openEditor();
    // Changed after the page has opened, so the first load succeeds and only the reload behind
    // each update fails.
    screen.http.answers['main/user'] = { status: 422 };
    await screen.tap('Save');
    await screen.tap('Save');
    // Two updates show that the failed first attempt did not block the second.
    expect(saved(screen)).toHaveLength(2);
    expect(screen.isOpen()).toBe(true);
  });

  it('lets neither a save nor the stored picture overtake a new photo', async () => {
    // Both promises are settled by hand, so that the upload can end before the download of the old
    // picture.
    let download!: (picture: string) => void;
    let upload!: (answer: UploadAnswer) => void;
    vi.spyOn(MediaService.prototype, 'transportWeb').mockReturnValue(new Promise((done) => (download = done)));
    vi.spyOn(MediaService.prototype, 'dataUploadImage').mockReturnValue(new Promise((done) => (upload = done)));
    vi.spyOn(CameraService.prototype, 'takePictureV2').mockResolvedValue({} as Picture);
    vi.spyOn(CameraService.prototype, 'getBase64').mockReturnValue('data:,new');
    const screen = await openEditor({ profileImage: '/old.jpeg' });
    await screen.tap('Change image');
    expect(screen.element.querySelector('[data-field=photo]')?.textContent).toContain('Change image');
    // The upload is still pending, so this tap must send nothing; the list at the end holds just
    // the later save.
    await screen.tap('Save');
    upload({ path: '/new.jpeg' });
    await screen.settle();
    // The stored picture arrives last and must not replace the new one.
    download('data:,old');
    await screen.settle();
    expect(screen.element.querySelector('own-face img')?.getAttribute('src')).toBe('data:,new');
    await screen.tap('Save');
    expect(saved(screen)).toMatchObject([{ profileImagePath: '/new.jpeg' }]);
  });

  // The token must outlast the DELETE call while the notice is open, and be gone once the notice
  // is left, whichever way that happens.
  it.each<[string, (screen: Editor) => Promise<void>]>([
    ['its button', (screen) => screen.tap('ok')],
    ['the back key', (screen) => screen.pressBack()],
    ['another page', (screen) => screen.cover()],
  ])('ends the session when the notice of deletion is left by %s', async (_way, leave) => {
    const screen = await openEditor({}, { role: 'driver' });
    await deleteAccount(screen);
    expect(screen.http.to('auth-driver/user')).toMatchObject([{ method: 'DELETE' }]);
    expect(screen.get(SessionService).token).toBeDefined();
    await leave(screen);
    expect(screen.get(SessionService).token).toBeUndefined();
  });

  it('deletes a customer when no role is stored', async () => {
    const screen = await openEditor();
    // With no stored role the page falls back to the consumer, so the request must go to the
    // consumer's address.
    await screen.get(SessionService).removeTypeLogin();
    await deleteAccount(screen);
    await screen.tap('ok');
    expect(screen.http.to('auth-consumer/user')).toHaveLength(1);
  });
});
