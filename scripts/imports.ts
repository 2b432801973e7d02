import { readdirSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { findFaults } from './imports/findFaults';
import { findLatecomers } from './imports/findLatecomers';
import { readModule } from './imports/readModule';

/** Holds the storeys of the house: who may import whom, and what every start of the application reads. */
const files = ['app', 'cloud', 'scripts', 'tests'].flatMap(folder =>
  (readdirSync(folder, { recursive: true }) as string[])
    .filter(name => /\.tsx?$/.test(name) && !/(\.test|\.d|testing)\.tsx?$/.test(name))
    .map(name => posix.join(folder, name)),
);
const modules = new Map(files.map(file => [file, readModule(readFileSync(file, 'utf8'))]));
const faults = [...findFaults(modules), ...findLatecomers(modules)];
console.log(faults.join('\n') || `${files.length} files import in the right direction`);
process.exitCode = faults.length ? 1 : 0;
