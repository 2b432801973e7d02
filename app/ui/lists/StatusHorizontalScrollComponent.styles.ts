/** Of every bar of chips. */
export const getContainerHeight = () => 52;

export default () => ({
  container: { width: '100%', height: getContainerHeight() },
  content: { paddingLeft: 24, paddingRight: 16 },
});
