/*
 * Tests the map component against fake maps. Each test makes the component through openMap, waits
 * with loaded until its asynchronous opening is over, and then looks at what reached the map.
 */
import { TestBed } from '@angular/core/testing';
import { fakeCore } from '../../../testing/fakes';
import { MapViewComponent } from './map-view.component';

const HOME = { latitude: 33.48, longitude: -112.07 };

function openMap(inputs: object = {}) {
  const { maps } = fakeCore();
  const fixture = TestBed.createComponent(MapViewComponent);
  const set = (values: object) => {
    for (const [name, value] of Object.entries(values)) fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
  };
  set({ tiles: { tilesUrl: '', tilesCredit: '' }, ...inputs });
  // A timer runs after the promise callbacks already queued, which gives the awaited load time to
  // end.
  return { maps, fixture, set, view: fixture.componentInstance, loaded: () => new Promise((done) => setTimeout(done)) };
}

describe('map-view', () => {
  it('shows what it was told before its code had come, the last order holding', async () => {
    const pins = [{ id: 'A', title: 'A', at: HOME, image: 'a.png', width: 40 }];
    const { maps, view, loaded } = openMap({ pins });
    view.moveTo({ centre: HOME, zoom: 12 });
    view.moveTo({ zoom: 16 });
    await loaded();
    // Both orders waited and were replayed in turn: the second names only the zoom, so 16 replaces
    // 12 and the first centre stays.
    expect(view.camera).toEqual({ centre: HOME, zoom: 16, bearing: 0 });
    expect(maps[0].pins).toEqual(pins);
  });

  it('draws an encoded line, and takes it away', async () => {
    const { maps, set, loaded } = openMap({ line: '_p~iF~ps|U_ulLnnqC_mqNvxq`@' });
    await loaded();
    expect(maps[0].line).toEqual([
      { latitude: 38.5, longitude: -120.2 },
      { latitude: 40.7, longitude: -120.95 },
      { latitude: 43.252, longitude: -126.453 },
    ]);
    set({ line: null });
    expect(maps[0].line).toEqual([]);
  });

  it('leaves no map behind, whether it goes before or after its code has come', async () => {
    const early = openMap();
    // Here the component goes while its code is still loading, so it must check after the await
    // and make no map.
    early.fixture.destroy();
    await early.loaded();
    expect(early.maps).toEqual([]);

    const late = openMap();
    await late.loaded();
    late.fixture.destroy();
    expect(late.maps[0].isDestroyed).toBe(true);
  });
});
