// Loaded before anything else: an older Node can't even load the other files.
const [major, minor] = process.versions.node.split('.').map(Number);
const isNewEnough = (major === 20 && minor >= 19) || (major === 22 && minor >= 12) || major > 22;
if (!isNewEnough) {
  console.error(`Tovrane needs Node 20.19, or 22.12 or newer; this is ${process.versions.node}.`);
  process.exit(1);
}
