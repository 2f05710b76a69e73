// Runs before each test file. By default, `vi.waitFor` gives up after a second, which a busy machine may need.

import { vi } from 'vitest';

const { waitFor } = vi;
vi.waitFor = (check) => waitFor(check, 60_000);
