/** A file that the bundler ships beside the scripts: its address. */
declare module '*.wasm' {
  const address: string;
  export default address;
}
