#!/usr/bin/env bash
# fuzz.sh [seconds]: hostile bytes for the protocol's reader, guided by coverage. Needs clang and its libFuzzer
# (Debian: clang libclang-rt-14-dev) and one build of the tree, for the generated sources. Findings lie in build/fuzz.
set -e
cd "$(dirname "$0")/../.."
mkdir -p build/fuzz/corpus
clang++ -std=c++20 -O1 -g -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=all -I. -Ibuild/dev/generated \
  tests/protocol/FuzzTarget.cpp protocol/*.cpp build/dev/generated/protocol/Tables.cpp engine/base/Text.cpp \
  -lprotobuf -lz -o build/fuzz/protocol
cd build/fuzz
# A packed and a plain envelope to start from.
printf '\x08\x00\x12\x02\x08\x12' > corpus/plain
printf '\x08\x01\x1a\x0a\x78\x9c\xe3\x10\x02\x00\x00\x24\x00\x1b\x20\x02' > corpus/packed
./protocol -max_total_time="${1:-300}" -max_len=4096 -rss_limit_mb=512 -timeout=5 corpus
