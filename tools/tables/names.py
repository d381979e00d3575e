"""Writes the names of all tables and of their columns for the compiler (src/game/Tools/TableName.h). Run by the build: names.py OUT"""
import os
import sys
from pathlib import Path

ROOT = Path("src/game")
files = sorted(ROOT.rglob("*.tsv"))
columns = {cell.split(":")[0].rstrip("*") for file in files for cell in file.open(encoding="utf-8").readline().rstrip("\n").split("\t")}


def words(name, texts):
    lines = "".join(f'    "{text}",\n' for text in sorted(texts, key=lambda text: text.encode()))
    return f"inline constexpr std::string_view {name}[] = {{\n{lines}}};\n"


text = ("#pragma once\n#include <string_view>\n\n"
        + words("kTableNames", (str(file.relative_to(ROOT).with_suffix("")) for file in files)) + words("kColumnNames", columns))
out = Path(sys.argv[1])
old = out.read_text(encoding="utf-8") if out.exists() else ""
if old != text:  # else all that reads tables would be built anew
    time = out.stat().st_mtime_ns if old else 0
    out.parent.mkdir(parents=True, exist_ok=True)
    out.write_text(text, encoding="utf-8")
    if time and set(old.splitlines()) <= set(text.splitlines()):  # only new names, which nothing built so far can have used
        os.utime(out, ns=(time, time))
