/** The address of any font file, since tests have no bundler that would give one. */
module.exports = 'font.ttf';
