# Installs the packages of the lock file if it has changed since the last call. Sourced by ./play and ./test.
if ! node -e 'const [a, b] = process.versions.node.split(".").map(Number); process.exit(a > 20 || (a === 20 && b >= 19) ? 0 : 1)' 2>/dev/null; then
  echo "This needs Node.js 20.19 or later." >&2
  exit 1
fi
if [ "$(cat package-lock.json)" != "$(cat node_modules/.installed-lock 2>/dev/null)" ]; then
  echo "Installing packages …" >&2
  npm ci --no-audit --no-fund --loglevel=error || exit 1
  # Replace the file instead of changing it, because other checkouts may share it through a hard link.
  rm -f node_modules/.installed-lock
  cp package-lock.json node_modules/.installed-lock
fi
