"""Gathers what the menu must know of each game, so that the start reads one file and not one a game.

    gather_catalogue.py OUTPUT TEMPLATE.yaml...

A game's template begins with its record, `game:`. The record is copied as it stands, under the template's name.
"""
import re
import sys
from pathlib import Path

# The key at the left edge, and all lines up to the next one there.
RECORD = re.compile(r"^game:(.*\n(?:[ \t#].*\n|\n)*)", re.MULTILINE)


def main():
    output, *templates = map(Path, sys.argv[1:])
    catalogue = []
    for template in templates:
        record = RECORD.search(template.read_text(encoding="utf-8") + "\n")
        if record:
            catalogue.append(f"{template.stem}:{record[1].rstrip()}\n")
    output.write_text("".join(catalogue), encoding="utf-8")


if __name__ == "__main__":
    if {"-h", "--help"} & set(sys.argv):
        sys.exit(print(__doc__))
    main()
