// Leaves out the triangles that nobody would miss. simpler.py starts it and says what to do, mesh after mesh.
// Usage: node simplify.mjs MESHOPTIMIZER-FOLDER
import { readSync, writeSync } from 'node:fs';

const { MeshoptSimplifier } = await import(`${process.argv[2]}/meshopt_simplifier.js`);
await MeshoptSimplifier.ready;

/** The next numbers from the other program, or null once it has ended. */
function read(Numbers, count) {
  const bytes = Buffer.alloc(4 * count);
  for (let at = 0; at < bytes.length;) {
    const got = readSync(0, bytes, at, bytes.length - at);
    if (got === 0) return null;
    at += got;
  }
  return new Numbers(bytes.buffer, bytes.byteOffset, count);
}

function write(numbers) {
  const bytes = Buffer.from(numbers.buffer, numbers.byteOffset, numbers.byteLength);
  for (let at = 0; at < bytes.length;) at += writeSync(1, bytes, at);
}

for (let sizes; (sizes = read(Uint32Array, 4));) {
  const [vertices, looks, corners, keepsBorder] = sizes;
  const [error] = read(Float32Array, 1);
  const places = read(Float32Array, 3 * vertices);
  const values = read(Float32Array, looks * vertices);
  const triangles = read(Uint32Array, corners);
  const stays = Uint8Array.from(read(Uint32Array, vertices));
  const flags = ['ErrorAbsolute', ...(keepsBorder ? ['LockBorder'] : [])];
  const [kept] = MeshoptSimplifier.simplifyWithAttributes(
    triangles, places, 3, values, looks, Array(looks).fill(1), stays, 0, error, flags);
  write(Uint32Array.of(kept.length));
  write(kept);
}
