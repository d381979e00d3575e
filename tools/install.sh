# Sourced by ./run and ./test: installs what the build needs, only what is missing. `also` names more.
packages="$also clang libclang-rt-dev cmake ninja-build mold pkg-config python3 python3-cairo python3-numpy python3-pil protobuf-compiler libprotobuf-dev
  libsdl2-dev libsdl2-image-dev libsdl2-mixer-dev libgles-dev libegl1 libgl1-mesa-dri libfreetype-dev
  libcurl4-openssl-dev libzip-dev libsecret-1-dev libmp3lame-dev nlohmann-json3-dev
  libavformat-dev libavcodec-dev libswscale-dev libswresample-dev libavutil-dev
  libsqlite3-dev libcrypt-dev
  libgtest-dev libgmock-dev fonts-noto-cjk fonts-lxgw-wenkai"
if ! command -v apt-get >/dev/null; then
  echo "There is no apt-get here: tools/install.sh names what the build needs."
  return
fi
missing=$(for p in $packages; do
  dpkg-query -W -f '${db:Status-Status}' "$p" 2>/dev/null | grep -qx installed || echo "$p"
done)
if [ -n "$missing" ]; then
  echo "Installing what is missing:" $missing
  root=; [ "$(id -u)" = 0 ] || root=sudo
  log=$(mktemp)
  { $root apt-get update && $root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing; } \
    >"$log" 2>&1 </dev/null || { tail -20 "$log"; echo "Installing failed."; exit 1; }
  rm -f "$log"
fi
