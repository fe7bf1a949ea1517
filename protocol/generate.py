#!/usr/bin/env python3
"""Makes the protocol's records and tables: generate.py SCHEMA OUTPUT_FOLDER

The schema is a proto2 file of the plainest kind: messages with their own enumerations, enumerations that stand alone,
one field a line. Files whose content would stay the same are not written, so that they are not compiled again.
"""
import pathlib
import re
import sys

NUMBERS = {"int32": "int32_t", "uint32": "uint32_t", "int64": "int64_t", "uint64": "uint64_t", "bool": "bool",
           "double": "double"}
TYPE_NAMES = {"int32": "Int32", "uint32": "UInt32", "int64": "Int64", "uint64": "UInt64", "bool": "Bool",
              "double": "Double", "string": "Text", "bytes": "Bytes"}
FIELD = re.compile(r"(required|optional|repeated) (\w+) (\w+) = (\d+)(?: \[(.*)\])?;$")


class Enumeration:
    def __init__(self, name, owner, comment):
        self.name, self.owner, self.comment, self.members = name, owner, comment, []
        self.path = f"{owner}::{name}" if owner else name  # in C++
        self.title = f"{owner}.{name}" if owner else name  # in texts
        self.table = f"{owner}_{name}" if owner else name


class Message:
    def __init__(self, name, comment):
        self.name, self.comment, self.enumerations, self.fields = name, comment, [], []


class Field:
    def __init__(self, label, type_name, name, number, options, comment):
        self.label, self.type, self.name, self.number, self.comment = label, type_name, name, int(number), comment
        self.options = dict(option.split(" = ") for option in options.split(", ")) if options else {}
        self.enumeration = None


def parse(text):
    messages, enumerations = [], []
    message = enumeration = None
    comments = []
    lines = text.splitlines()
    start = lines.index("}") + 1  # after the options, which only other tools need
    for number, line in enumerate(lines[start:], start + 1):
        code, _, comment = (part.strip() for part in line.partition("//"))
        if not code:
            comments = comments + [comment] if comment else []
        elif match := re.match(r"message (\w+) \{(\}?)$", code):
            messages.append(Message(match[1], comments))
            message = None if match[2] else messages[-1]
        elif match := re.match(r"enum (\w+) \{(.*?)(\}?)$", code):
            enumeration = Enumeration(match[1], message.name if message else None, comments)
            (message.enumerations if message else enumerations).append(enumeration)
            enumeration.members = [(name, int(value)) for name, value in re.findall(r"(\w+) = (\d+);", match[2])]
            if match[3]:
                enumeration = None
        elif code == "}":
            enumeration, message = (None, message) if enumeration else (None, None)
        elif enumeration and (match := re.match(r"(\w+) = (\d+);$", code)):
            enumeration.members.append((match[1], int(match[2])))
        elif message and (match := FIELD.match(code)):
            message.fields.append(Field(*match.groups(), comment))
        else:
            sys.exit(f"schema line {number}: cannot read: {line}")
        if code:
            comments = []
    resolve(messages, enumerations)
    return messages, enumerations


def resolve(messages, enumerations):
    names = {message.name for message in messages}
    for message in messages:
        known = {enumeration.name: enumeration for enumeration in enumerations + message.enumerations}
        message.fields.sort(key=lambda field: field.number)
        for field in message.fields:
            field.enumeration = known.get(field.type)
            if not field.enumeration and field.type not in TYPE_NAMES and field.type not in names:
                sys.exit(f"{message.name}.{field.name}: unknown type {field.type}")


def value_type(field):
    if field.type in NUMBERS:
        return NUMBERS[field.type]
    if field.type in ("string", "bytes"):
        return "std::string"
    if field.enumeration and field.enumeration.owner:
        return field.enumeration.name
    return "vazizo::" + field.type  # a field may have the same name as its type


def declaration(field):
    value, default = value_type(field), field.options.get("default")
    if field.label == "repeated":
        return f"std::vector<{value}> {field.name};"
    if field.enumeration:
        return f"{value} {field.name}" + (f" = {value}::{default};" if default else "{};")
    if field.type in NUMBERS:
        return f"{value} {field.name} = {default or ('false' if field.type == 'bool' else '0')};"
    if field.type == "bytes" or field.type == "string" and field.label == "required":
        return f"std::optional<std::string> {field.name};"
    if field.type == "string":
        return f"std::string {field.name}" + (f" = {default};" if default else ";")
    return f"Nested<{value}> {field.name};"


def enumeration_lines(enumeration, indent):
    lines = [f"{indent}enum class {enumeration.name} : int32_t {{"]
    lines += [f"{indent}    {name} = {value}," for name, value in enumeration.members]
    return lines + [indent + "};"]


def name_table(enumeration):
    kind = f"vazizo::{enumeration.path}"
    lines = ["", "template <>", f"struct engine::EnumNames<{kind}> {{",
             f"    static constexpr EnumName<{kind}> names[] = {{"]
    lines += [f'        {{"{name}", {kind}::{name}}},' for name, _ in enumeration.members]
    return lines + ["    };", "};"]


def header(includes, body, named_enumerations):
    lines = ["// Generated from vazizo.proto.", "#pragma once"]
    lines += [f'#include "{include}"' for include in sorted(includes)]
    lines += ["", "namespace vazizo {", ""] + body + ["", "}  // namespace vazizo"]
    for enumeration in named_enumerations:
        lines += name_table(enumeration)
    return lines


def message_header(message):
    includes = {"protocol/Record.h"}
    if message.enumerations:
        includes.add("engine/base/EnumNames.h")
    for field in message.fields:
        shared = field.enumeration and not field.enumeration.owner
        if shared or field.label == "repeated" and field.type not in TYPE_NAMES:
            includes.add(f"protocol/{field.type}.h")
    body = [f"// {line}" for line in message.comment] + [f"struct {message.name} {{"]
    for enumeration in message.enumerations:
        body += enumeration_lines(enumeration, "    ") + [""]
    for field in message.fields:
        body.append(f"    {declaration(field)}" + (f"  // {field.comment}" if field.comment else ""))
    body += ["    UnknownFields extensionObject;", "};"]
    return header(includes, body, message.enumerations)


def forward_header(messages, enumerations):
    lines = ["// Generated from vazizo.proto.", "#pragma once", "#include <cstdint>", "", "namespace vazizo {", ""]
    lines += [f"enum class {enumeration.name} : int32_t;" for enumeration in enumerations]
    lines += [f"struct {message.name};" for message in messages]
    return lines + ["", "}  // namespace vazizo"]


def field_row(message, field):
    label = "Packed" if "packed" in field.options else field.label.capitalize()
    default, number, text = field.options.get("default"), "0", '""'
    if field.type == "string":
        text = default or text
    elif field.enumeration:
        number = str(dict(field.enumeration.members)[default]) if default else "0"
    elif default:
        number = default
    kind = "Enum" if field.enumeration else TYPE_NAMES.get(field.type, "Message")
    enumeration = f"&{field.enumeration.table}_enum" if field.enumeration else "nullptr"
    nested = f"&{field.type}_message" if kind == "Message" else "nullptr"
    wire_type = 1 if kind == "Double" else 2 if label == "Packed" or kind in ("Text", "Bytes", "Message") else 0
    return (f'    {{"{field.name}", {field.number << 3 | wire_type}, Type::{kind}, Label::{label}, '
            f'{"true" if "(secret)" in field.options else "false"}, offsetof(vazizo::{message.name}, {field.name}), '
            f"{number}, {text}, {enumeration}, {nested}}},")


def tables(messages, enumerations):
    lines = ["// Generated from vazizo.proto.", "#include <cstddef>", '#include "protocol/Schema.h"']
    lines += [f'#include "protocol/{message.name}.h"' for message in messages]
    lines += ["", "namespace vazizo::schema {", "namespace {", ""]
    lines += [f"extern const Message {message.name}_message;" for message in messages]
    for enumeration in enumerations + [one for message in messages for one in message.enumerations]:
        members = ", ".join(f'{{"{name}", {value}}}' for name, value in sorted(enumeration.members, key=lambda m: m[1]))
        lines += ["", f"constexpr Member {enumeration.table}_members[] = {{{members}}};",
                  f'constexpr Enumeration {enumeration.table}_enum = {{"{enumeration.title}", '
                  f"{enumeration.table}_members}};"]
    for message in messages:
        rows = [field_row(message, field) for field in message.fields]
        if rows:
            lines += ["", f"constexpr Field {message.name}_fields[] = {{"] + rows + ["};"]
        fields = f"{message.name}_fields" if rows else "{}"
        lines += [f'constexpr Message {message.name}_message = TableFor<vazizo::{message.name}>("{message.name}", '
                  f"{fields}, offsetof(vazizo::{message.name}, extensionObject));"]
    lines += ["", "}  // namespace", ""]
    for enumeration in enumerations + [one for message in messages for one in message.enumerations]:
        lines += ["template <>", f"const Enumeration& EnumerationOf<vazizo::{enumeration.path}>() {{",
                  f"    return {enumeration.table}_enum;", "}"]
    for message in messages:
        lines += ["template <>", f"const Message& MessageOf<vazizo::{message.name}>() {{",
                  f"    return {message.name}_message;", "}"]
    lines += ["", "}  // namespace vazizo::schema", "", "namespace vazizo {", ""]
    lines += ["template std::string* CopyRecord(const std::string&);", "template void DeleteRecord(std::string*);"]
    for message in messages:
        lines += [f"template {message.name}* CopyRecord(const {message.name}&);",
                  f"template void DeleteRecord({message.name}*);",
                  f"template std::string ToText(const {message.name}&);"]
    return lines + ["", "}  // namespace vazizo"]


def write(path, lines):
    text = "\n".join(lines) + "\n"
    if not path.exists() or path.read_text() != text:
        path.write_text(text)


def main():
    schema, folder = (pathlib.Path(argument) for argument in sys.argv[1:])
    messages, enumerations = parse(schema.read_text())
    folder.mkdir(parents=True, exist_ok=True)
    write(folder / "forward.h", forward_header(messages, enumerations))
    write(folder / "Tables.cpp", tables(messages, enumerations))
    for enumeration in enumerations:
        includes = {"engine/base/EnumNames.h", "protocol/forward.h"}
        write(folder / f"{enumeration.name}.h", header(includes, enumeration_lines(enumeration, ""), [enumeration]))
    for message in messages:
        write(folder / f"{message.name}.h", message_header(message))


main()
