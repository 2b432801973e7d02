import { parse } from '@babel/parser';
import type { Class, Node } from '@babel/types';

export interface Import {
  from: string;
  /** Gone when the code runs. */
  type: boolean;
  /** Fetched when its line is reached, not when the file is loaded. */
  lazy: boolean;
  /** Used while the file itself is being loaded, as a base class is. */
  needed: boolean;
}

const FUNCTIONS = /^(Function|ArrowFunction|ObjectMethod|ClassMethod|ClassPrivateMethod)/;
/** Of the nodes that only TypeScript knows, these hold code that runs. */
const RUNNING = new Set(['TSAsExpression', 'TSSatisfiesExpression', 'TSNonNullExpression', 'TSEnumDeclaration']);
const NAMES = ['key', 'property'];

/** Fields and the constructor run when an object is made. */
const isBuilt = (member: Node) =>
  member.type === 'ClassProperty' || (member.type === 'ClassMethod' && member.kind === 'constructor');

function childrenOf(node: Node): Node[] {
  const unused = 'computed' in node && !node.computed ? NAMES : [];
  return Object.entries(node)
    .filter(([key]) => !unused.includes(key))
    .flatMap(([, value]) => value)
    .filter(value => typeof value?.type === 'string' && value.type !== 'CommentLine' && value.type !== 'CommentBlock');
}

/** What a source file imports, and when it needs it. */
export function readModule(source: string): Import[] {
  const { body } = parse(source, { sourceType: 'module', plugins: ['typescript', 'jsx', 'decorators'] }).program;
  const imports: Import[] = [];
  const byName = new Map<string, Import>();
  const functions = new Map<string, Node>();
  const entered = new Set<Node>();

  function add(from: string, facts: Partial<Import> = {}) {
    const found = { from, type: false, lazy: false, needed: false, ...facts };
    imports.push(found);
    return found;
  }

  /** Follows a call made while loading into the function or the new object of this file. */
  function enter(called: Node | undefined) {
    if (!called || entered.has(called)) return;
    entered.add(called);
    const running = called.type.startsWith('Class') ? childrenOf((called as Class).body).filter(isBuilt) : [called];
    for (const child of running.flatMap(childrenOf)) visit(child, true);
  }

  function visit(node: Node, loading: boolean) {
    if (node.type.startsWith('TS') && !RUNNING.has(node.type)) return;
    if (node.type === 'Identifier' || node.type === 'JSXIdentifier') {
      const used = loading && byName.get(node.name);
      if (used) used.needed = true;
      return;
    }
    if (node.type === 'CallExpression' || node.type === 'NewExpression') {
      const { callee } = node;
      const [first] = node.arguments;
      const isRequire = callee.type === 'Identifier' && callee.name === 'require';
      const atOnce = isRequire && loading;
      if (first?.type === 'StringLiteral' && (isRequire || callee.type === 'Import'))
        add(first.value, { lazy: !atOnce, needed: atOnce });
      else if (loading) enter(callee.type === 'Identifier' ? functions.get(callee.name) : callee);
    }
    const later = FUNCTIONS.test(node.type) || (node.type === 'ClassProperty' && !node.static);
    for (const child of childrenOf(node)) visit(child, loading && !later);
  }

  const statements: Node[] = [];
  for (const node of body) {
    const isImport = node.type === 'ImportDeclaration';
    const kind = isImport ? node.importKind : node.type.startsWith('Export') ? (node as any).exportKind : null;
    if ('source' in node && node.source) {
      const specifiers: any[] = ('specifiers' in node && node.specifiers) || [];
      const type = kind === 'type' || (!!specifiers.length && specifiers.every(one => one.importKind === 'type'));
      const found = add(node.source.value, { type });
      if (isImport && !type) for (const one of specifiers) byName.set(one.local.name, found);
    } else if (!(node.type === 'ExportNamedDeclaration' && !node.declaration)) statements.push(node);
  }
  for (const statement of statements) {
    const declared: any = 'declaration' in statement ? statement.declaration : statement;
    if (declared?.id) functions.set(declared.id.name, declared);
    for (const { id, init } of declared?.declarations ?? []) if (init && id.name) functions.set(id.name, init);
  }
  for (const statement of statements) visit(statement, true);
  return imports;
}
