/*
 * Tests the order in which wrong fields are named, and what becomes of a claim when its zip code
 * finds no place. The first test needs only the form; the others drive the whole page against
 * faked answers and look at the state id sent and the toasts shown.
 */
import { TestBed } from '@angular/core/testing';
import { fakeCore, toastTexts } from '@testing/fakes';
import { firstWrongField, newClaimForm } from './claim-form';
import { SpecialPageComponent } from './special-page.component';

/**
 * These three controls have validators that ask for more than just some text.
 */
const right: Partial<ReturnType<ReturnType<typeof newClaimForm>['getRawValue']>> = {
  Email: 'bo@vendaro.test',
  Password: 'Vendaro12',
  PasswordScore: 'Vendaro12',
};

it('names one wrong field after the other, the passwords before the email address', () => {
  const form = newClaimForm();
  const names: string[] = [];
  // Each round repairs only the field just named, so names ends up in the order of the warnings. A
  // single space is enough for Validators.required. The loop ends when no field is wrong.
  for (let field = firstWrongField(form); field; field = firstWrongField(form)) {
    names.push(field.warning ?? field.label);
    form.controls[field.name].setValue(right[field.name] ?? ' ');
  }
  expect(names).toEqual(
    [
      ['First Name', 'Last Name', 'Password', 'Confirm Password', 'Email', 'Phone', 'Address 1', 'Zip Code', 'City'],
      ['State', 'Company Name', 'Company website', 'Your title', 'of Boxes Purchased'],
      ['Name of Bank', 'Routing Number', 'Account Number', 'Name on Account'],
    ].flat(),
  );
});

describe('a claim whose zip code is unknown', () => {
  const place = (state: string) => ({
    place_id: 'p1',
    geometry: { location: { lat: 1, lng: 2 } },
    address_components: [{ long_name: 'A state', short_name: state, types: ['administrative_area_level_1'] }],
  });

  it.each([
    ['takes the state of the address', [place('AZ')], 4, []],
    ['is not sent without an address', [], null, ['Not a right field is a "Address 1"']],
    ['is not sent without a state', [place('ZZ')], null, ['Not a right field is a "State"']],
  ])('%s', async (_, places, stateId, warnings) => {
    // The geocoder finds places only when the address contains 'Main', so a search for zip code
    // '1' alone gets an empty list. The 422 answer makes a claim that was really sent visible as
    // the toast 'Seen'.
    const { http } = fakeCore({
      answers: {
        'language=en': ({ url }) => ({ json: { results: url.includes('Main') ? places : [] } }),
        'states?count=10000': { json: [{ id: 4, postalCode: 'AZ', countryId: 1 }] },
        'auth/register/redeem': { status: 422, json: { message: 'Seen' } },
      },
    });
    const page = TestBed.createComponent(SpecialPageComponent);
    page.detectChanges();
    const { formSigh, imgData1, imgData2 } = page.componentInstance;
    for (const [name, control] of Object.entries(formSigh.controls)) {
      control.setValue(right[name as keyof typeof right] ?? 'Main');
    }
    // Without a url in both slots the claim would stop at the photo warning, before the address is
    // looked up.
    for (const photo of [imgData1, imgData2]) photo.set({ url: '/media/1.jpeg', base64: 'data:,' });
    // Replaces the 'Main' from the loop above, which would match the faked geocoder answer as a
    // zip code too.
    formSigh.controls.ZipCode.setValue('1');
    page.componentInstance.goSighUp();
    await page.componentInstance.goRunLogin();

    const sent = http.to('auth/register/redeem').map(({ body }) => JSON.parse(String(body)).address.stateId);
    // A null stateId stands for no request at all, not for a request without a state.
    expect(sent).toEqual(stateId ? [stateId] : []);
    expect(toastTexts()).toEqual(stateId ? ['Seen'] : warnings);
  });
});
