#!/usr/bin/env bash
# Subsets the site's fonts to the characters of usual Russian text, and the headings' font to the weights that they use.
# Needs fonttools and brotli from PyPI. The results are in git: only run this after a font update.
set -euo pipefail
cd "$(dirname "$0")/.."

latin='U+20-7E,U+A0,U+AB,U+B7,U+BB,U+D7,U+2013,U+2014,U+2018,U+2019,U+201C-201E,U+2026,U+2212'
russian='U+401,U+410-44F,U+451,U+2116'
work=$(mktemp -d)
trap 'rm -r "$work"' EXIT

subset() { # font, its file at Fontsource, the result's name, characters, weights
  fonttools varLib.instancer --quiet --output "$work/font.ttf" \
    "node_modules/@fontsource-variable/$1/files/$1-$2-wght-normal.woff2" "wght=$5"
  pyftsubset "$work/font.ttf" --unicodes="$4" --layout-features='*' --flavor=woff2 \
    --output-file="src/app/fonts/$1-$3.woff2"
}

subset geologica latin latin "$latin" 100:900
subset geologica cyrillic russian "$russian" 100:900
subset unbounded latin latin "$latin" 600:800
subset unbounded cyrillic russian "$russian" 600:800
