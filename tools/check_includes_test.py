"""Lays out a small project with good and bad includes, and sees that the check finds exactly the bad ones."""
import subprocess
import sys
import tempfile
from pathlib import Path

FILES = {
    "runtime/Base.h": "#include <vector>\n",
    "frames/Frame.h": '#include "runtime/Base.h"\n',
    "frames/Up.h": '\n#  include "games/a/A.h"\n',  # bad: line 2 points up
    "frames/Angle.h": "#include <games/a/A.h>\n",  # bad: brackets hide nothing
    "frames/Near.h": '#include "Frame.h"\n',  # bad: not from the root
    "games/a/A.h": '#include "frames/Frame.h"\n#include "games/a/Own.h"\n',
    "games/a/Own.h": "",
    "games/b/BTest.cpp": '#include "games/a/A.h"\n',  # bad: one game knows another, if only in a test
}
RULES = "runtime: runtime\nframes: frames runtime\ngames/a: games/a frames runtime\ngames/b: games/b frames runtime\n"
BAD = ["frames/Angle.h:1", "frames/Near.h:1", "frames/Up.h:2", "games/b/BTest.cpp:1"]

with tempfile.TemporaryDirectory() as folder:
    root = Path(folder)
    for name, text in FILES.items():
        (root / name).parent.mkdir(parents=True, exist_ok=True)
        (root / name).write_text(text)
    (root / "rules").write_text(RULES)
    run = subprocess.run([sys.executable, Path(__file__).with_name("check_includes.py"), root, root / "rules"],
                         capture_output=True, text=True)
    found = [line.removeprefix(f"{root}/").split(": ")[0] for line in run.stdout.splitlines()]
    if found != BAD or run.returncode != 1:
        sys.exit(f"expected {BAD}\nfound {run.stdout}{run.stderr}")
