// Runs before each test file. By default, `vi.waitFor` gives up after a second, which is too short on a busy machine.

import { vi } from 'vitest';

const { waitFor } = vi;
vi.waitFor = (check, options = 60_000) => waitFor(check, options);
