/*
 * Looks up the patch in the resource lists, checks its signature and hands the decoded syntax tree
 * to the interpreter. The lists must therefore be loaded first. An error at any step is logged and
 * not passed on, so the start continues without the patch.
 */
import { resources } from '../../engine';
import { bin2json } from '../../launcher/json';
import { settings } from '../../launcher/settings';

/**
 * An ECDSA signature for P-256 consists of two numbers of 32 bytes, and Web Crypto expects them
 * joined without a wrapper.
 */
const SIGNATURE_BYTES = 64;
const ALGORITHM = { name: 'ECDSA', namedCurve: 'P-256' } as const;

type Interpreter = (tree: unknown, scope: object) => void;

/** Checks the signature at the start of the file. Without a public key, every file is rejected. */
export async function verified(
  file: Uint8Array<ArrayBuffer>,
  key: JsonWebKey | undefined,
): Promise<Uint8Array<ArrayBuffer>> {
  if (!key) throw new Error('no key to verify the patch with');
  // A file of 100 bytes splits into 64 bytes of signature and 36 of content.
  const signature = file.slice(0, SIGNATURE_BYTES);
  const content = file.slice(SIGNATURE_BYTES);
  const publicKey = await crypto.subtle.importKey('jwk', key, ALGORITHM, false, ['verify']);
  // A wrong signature gives false instead of an exception, so the result has to be checked.
  const good = await crypto.subtle.verify({ ...ALGORITHM, hash: 'SHA-256' }, publicKey, signature, content);
  if (!good) throw new Error('the signature of the patch is wrong');
  return content;
}

/** Downloads the operator's patch, checks its signature and runs it. */
export async function runPatch(): Promise<void> {
  const url = resources.entry('code_bin')?.url;
  if (url === undefined) return;
  try {
    const content = await verified(new Uint8Array(await resources.load('code_bin')), settings.patchKey);
    const { runSyntaxTree } = globalThis as { runSyntaxTree?: Interpreter };
    if (!runSyntaxTree) throw new Error('this build has no interpreter');
    runSyntaxTree(bin2json(content), globalThis);
    console.log(url, ' run finish');
  } catch (error) {
    console.error(url, ' run error: ', error instanceof Error ? error.message : JSON.stringify(error));
  }
}
