/*
 * Checks that model creation fails when two classes handle the same push.
 */
import { expect, test } from 'vitest';
import * as core from '../core';
import { BaseSystem } from '../core/modules/BaseSystem';
import { startUi } from './testStage';

test('two models that handle the same push are reported, because only one would receive it', () => {
  class Letters extends BaseSystem {
    constructor() {
      super();
      this.regNetMsg(7, () => {});
    }
  }
  // The inherited constructor registers push 7 again, this time with Postcards as owner.
  class Postcards extends Letters {}
  startUi({ ...core, MailModel: Letters });
  expect(() => startUi({ PetModel: Postcards })).toThrow('Letters and Postcards both handle push 7');
});
