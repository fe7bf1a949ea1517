#!/usr/bin/env python3
"""Turns the tables and texts of a folder into the configuration files that the game reads.

    generate.py <folder with *.table and texts/*.txt> <folder to write to>

README.md beside the tables describes them."""
import json
import re
import sys
from pathlib import Path

LANGUAGES = ("fa", "en")
CELL = re.compile(r'"([^"]*)"|(\S+)')


class Fault(Exception):
    pass


def lines_of(path):
    """The lines that aren't empty or comments, each with its place for error messages."""
    for number, line in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
        line = re.sub(r"(^|\s)#(\s.*)?$", "", line).rstrip()
        if line:
            yield f"{path.name}:{number}", line


def cells_of(line):
    return [quoted if bare == "" else bare for quoted, bare in CELL.findall(line)]


class Table:
    """One section: its entries as ordered dictionaries of texts."""

    def __init__(self, sideways):
        self.sideways = sideways
        self.names, self.for_all, self.entries = None, {}, []

    def add(self, place, cells):
        if cells[0] == "*":
            if len(cells) != 3:
                raise Fault(f"{place}: after a star come a name and a value")
            self.for_all[cells[1]] = cells[2]
        elif self.sideways:
            self.add_sideways(place, cells)
        elif self.names is None:
            self.names = cells
        elif len(cells) != len(self.names):
            raise Fault(f"{place}: {len(cells)} values for {len(self.names)} names")
        else:
            entry = self.for_all | dict(zip(self.names, cells))
            self.entries.append({name: value for name, value in entry.items() if value != "-"})

    def add_sideways(self, place, cells):
        name, values = cells[0], cells[1:]
        if not self.entries:
            self.entries = [{} for _ in values]
        if len(values) == 1:
            values *= len(self.entries)
        if len(values) != len(self.entries):
            raise Fault(f"{place}: {len(values)} values for {len(self.entries)} entries")
        for entry, value in zip(self.entries, values):
            if name in entry:
                raise Fault(f"{place}: {name} comes twice")
            if value != "-":
                entry[name] = value


def read_tables(folder):
    sections = {}
    for path in sorted(folder.glob("*.table")):
        table = None
        for place, line in lines_of(path):
            header = re.fullmatch(r"\[(\w+)( sideways)?\]", line)
            if header:
                table = Table(bool(header[2]))
                sections.setdefault(header[1], []).append(table)
            elif table is None:
                raise Fault(f"{place}: no section has begun")
            else:
                table.add(place, cells_of(line))
    return {name: [entry for table in tables for entry in table.entries] for name, tables in sections.items()}


def read_texts(folder):
    texts = {language: {} for language in LANGUAGES}
    for path in sorted(folder.glob("*.txt")):
        keys = []
        for place, line in lines_of(path):
            if not line[0].isspace():
                keys = line.split()
                continue
            language, _, text = line.strip().partition(" ")
            if language not in texts:
                raise Fault(f"{place}: '{language}' is no language")
            for key in keys:
                if key in texts[language]:
                    raise Fault(f"{place}: {key} has its text already")
                texts[language][key] = text.strip().replace("\\n", "\n").replace("\\_", "\u00a0")
    for language in LANGUAGES:
        missing = set().union(*texts.values()) - texts[language].keys()
        if missing:
            raise Fault(f"No '{language}' text for {', '.join(sorted(missing))}")
    return texts


def main(source, target):
    # Every value is a text: the game's readers can all convert texts to numbers, but not all convert numbers to texts.
    configuration = {section: [{name: {"_value": value} for name, value in entry.items()} for entry in entries]
                     for section, entries in read_tables(source).items()}
    translations = "\n".join(
        f'<language id="{language}">\n' + "".join(f"<{key}><![CDATA[{text}]]></{key}>\n" for key, text in texts.items()) +
        "</language>" for language, texts in read_texts(source / "texts").items())
    files = {
        "ValueMap.json": json.dumps({"valueMap": {}}),
        "GameConfiguration.json": json.dumps({"gameConfig": configuration}, ensure_ascii=False, separators=(",", ":")),
        "translations.xml": f"<texts>\n{translations}\n</texts>\n",
        "TreatABTestConfiguration.xml": "<plist version=\"1.0\"><dict/></plist>\n",
        # Offers for the promotion systems come only from a server.
        "PromotionConfiguration.xml": "<plist version=\"1.0\"><array/></plist>\n",
        "PomConfiguration.xml": "<plist version=\"1.0\"><array/></plist>\n",
    }
    target.mkdir(parents=True, exist_ok=True)
    for name, text in files.items():
        (target / name).write_text(text, encoding="utf-8")


if __name__ == "__main__":
    try:
        main(Path(sys.argv[1]), Path(sys.argv[2]))
    except Fault as fault:
        sys.exit(f"error: {fault}")
