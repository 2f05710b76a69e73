import { beforeEach, describe, expect, test, vi } from 'vitest';
import { frame, resources, Stage } from '../../engine';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';
import * as core from '..';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { BaseEuiView } from './BaseEuiView';
import { LayerManager } from './LayerManager';

const steps: string[] = [];

class Plain extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  protected override initUI(): void {
    steps.push('initUI');
  }
  protected override OnOpen(...args: unknown[]): void {
    steps.push(`open ${args}`);
  }
  protected override OnResume(...args: unknown[]): void {
    steps.push(`resume ${args}`);
  }
  protected override OnClose(): void {
    steps.push('close');
  }
  protected override OnDestroy(): void {
    steps.push('destroy');
  }
}
class A extends Plain {}
class B extends Plain {
  static override IS_FULL = true;
}
class C extends Plain {}
class D extends Plain {
  static override IS_FULL_DISABLE = true;
}
class Empty extends Plain {
  protected override OnOpen(): void {
    this.CloseSelf();
  }
}
class Slow extends Plain {
  protected override _resources = ['late_png'];
}

const views = () => GameModules.ViewManager;
const shown = () => [A, B, C, D].filter((type) => views().getView(type)?.visible).map(({ name }) => name);
const settle = () => frame.advance(600);

registry.add({ ...core, A, B, C, D, Empty, Slow });
const stage = new Stage();
stage.addChild(new ShowAllRootView());
GameModules.initModule();
LayerManager.Init();

beforeEach(() => {
  views().closeAll();
  settle();
  steps.length = 0;
});

test('a window is built once, resumes when it is opened again, and goes after its closing movement', () => {
  views().open(A, 1);
  views().open(A, 2);
  expect(steps).toEqual(['initUI', 'open 1', 'resume 2']);
  views().close(A as never);
  expect(views().isShow(A)).toBe(false);
  settle();
  expect(steps.slice(3)).toEqual(['close', 'destroy']);
  expect(views().getView(A)).toBeUndefined();
});

test('a window that is wanted again while it goes is a new one, with all its listeners', () => {
  views().open(A, 1);
  settle();
  views().close(A);
  views().open(A, 2);
  expect(steps).toEqual(['initUI', 'open 1', 'close', 'destroy', 'initUI', 'open 2']);
  settle();
  expect(shown()).toEqual(['A']);
});

test('a window that finds nothing to show closes as it opens', () => {
  expect(views().open(Empty)).toBeNull();
  settle();
  expect(LayerManager.UI_Popup.numChildren).toBe(0);
  expect(steps).toEqual(['initUI', 'close', 'destroy']);
});

describe('while the resources of a window are on their way', () => {
  let arrive: () => void;
  beforeEach(() => {
    const waiting = new Promise<void>((resolve) => {
      arrive = resolve;
    });
    vi.spyOn(resources, 'loadGroup').mockReturnValueOnce(waiting);
  });

  test('only the newest wish counts', async () => {
    views().open(Slow, 1);
    views().open(Slow, 2);
    arrive();
    await vi.waitFor(() => expect(steps).toEqual(['initUI', 'open 2']));
  });

  test('a closed one never appears', async () => {
    views().open(Slow, 1);
    views().close(Slow as never);
    arrive();
    await new Promise((done) => setTimeout(done, 20));
    expect(steps).toEqual(['destroy']);
    expect(LayerManager.UI_Popup.numChildren).toBe(0);
  });
});

test('what a full window covers is not drawn, and comes back with its end', () => {
  for (const type of [A, B, C]) views().open(type);
  settle();
  expect(shown()).toEqual(['B', 'C']);
  expect(LayerManager.UI_Main.alpha).toBe(0);
  views().open(D);
  settle();
  expect(shown()).toEqual(['D']);
  expect(LayerManager.UI_Main.visible).toBe(false);
  views().close(D as never);
  settle();
  expect(shown()).toEqual(['B', 'C']);
  views().close(B as never);
  settle();
  expect(shown()).toEqual(['A', 'C']);
  expect(LayerManager.UI_Main).toMatchObject({ visible: true, alpha: 1 });
});
