"""Writes static tables (form: src/game/config/README.md). Run the scripts beside this one from the repo's root."""
from pathlib import Path

DATA = Path("src/game/config/Data")


def line(cells):
    return "\t".join(str(c).replace("\\", "\\\\").replace("\n", "\\n").replace("\t", "\\t") for c in cells)


def write(table, columns, rows):
    """The whole table; `columns` is its first line with blanks for tabs."""
    width = len(columns.split())
    lines = ["\t".join(columns.split())]
    for row in rows:
        row = list(row)
        assert len(row) == width, f"{table}: {len(row)} cells for {width} columns: {row}"
        lines.append(line(row))
    path = DATA / f"{table}.tsv"
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text("\n".join(lines) + "\n", encoding="utf-8")


def replace(table, rows, ours):
    """Our rows of a table that several scripts fill: `ours` tells by the key (first cell) which lines are renewed, in their place."""
    path = DATA / f"{table}.tsv"
    header, *lines = path.read_text(encoding="utf-8").splitlines()
    renewed = [ours(int(l.split("\t")[0])) for l in lines]
    place = renewed.index(True) if True in renewed else len(lines)
    kept = [l for l, old in zip(lines, renewed) if not old]
    new = [line(r) for r in rows]
    assert all(l.count("\t") == header.count("\t") for l in new), table
    path.write_text("\n".join([header, *kept[:place], *new, *kept[place:]]) + "\n", encoding="utf-8")


def read(table):
    """The rows as dictionaries of texts."""
    header, *lines = (DATA / f"{table}.tsv").read_text(encoding="utf-8").splitlines()
    names = [c.split(":")[0].rstrip("*") for c in header.split("\t")]
    return [dict(zip(names, l.split("\t"))) for l in lines]
