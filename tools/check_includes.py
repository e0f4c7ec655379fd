"""Checks that every include of our own headers points down the layers.

    check_includes.py ROOT RULES

RULES has a line for each layer: its folder, a colon, and the folders it may use. A file belongs to the layer
with the longest folder that holds it. A layer that may use nothing, not even itself, is not in this build.
"""
import re
import sys
from pathlib import Path

INCLUDE = re.compile(r'^\s*#\s*include\s*(["<])([^">]+)[">]', re.MULTILINE)


def layer_of(path, layers):
    return max((f for f in layers if path.startswith(f + "/")), key=len, default=None)


def mistakes(root, layers):
    tops = {layer.split("/")[0] for layer in layers}
    for top in sorted(tops):
        for file in sorted((root / top).rglob("*")):
            if file.suffix not in (".h", ".cpp"):
                continue
            name = file.relative_to(root).as_posix()
            own = layer_of(name, layers)
            if own and not layers[own]:
                continue
            text = file.read_text(encoding="utf-8")
            for found in INCLUDE.finditer(text):
                quote, target = found.groups()
                problem = None
                if quote == "<" and target.split("/")[0] not in tops:
                    continue  # a library's header
                if not (root / target).is_file():
                    if quote == '"':
                        problem = ("is no file of this project; write its path from the root, and a library's in <> "
                                   "(is it new? run make again)")
                elif own is None:
                    problem = "is included from a folder that belongs to no layer"
                elif layer_of(target, layers) not in layers[own]:
                    problem = f"lies above or beside {own}/, which may use only: {', '.join(layers[own])}"
                if problem:
                    line = text.count("\n", 0, found.start(2)) + 1
                    yield f'{file}:{line}: error: "{target}" {problem}'


def main():
    root, rules = Path(sys.argv[1]), Path(sys.argv[2])
    layers = {}
    for line in rules.read_text().splitlines():
        layer, may_use = line.split(":")
        layers[layer] = may_use.split()
    found = list(mistakes(root, layers))
    print("\n".join(found), end="\n" if found else "")
    return 1 if found else 0


if __name__ == "__main__":
    if {"-h", "--help"} & set(sys.argv):
        sys.exit(print(__doc__))
    sys.exit(main())
