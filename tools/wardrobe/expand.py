#!/usr/bin/env python3
"""Turns content/figures/wardrobe.table into two templates: the looks of all items and balls, and a figure that has a
piece for each of their meshes.

    expand.py <content folder> <folder to write to>

content/figures/README.md describes the table."""
import sys
import xml.etree.ElementTree as xml
from pathlib import Path

sys.path.insert(0, str(Path(__file__).parent.parent / "configuration"))
from generate import Fault, read_tables  # noqa: E402

BUILDS = {"Male": "man", "Female": "woman"}
FACES = {"ManStriker": "ManFace", "ManGoalkeeper": "ManFaceCalm", "WomanStriker": "WomanFace",
         "WomanGoalkeeper": "WomanFaceCalm"}
COLUMNS = {
    "skins": "tag color",
    "pieces": "tag mesh material color texture print shine icon weather ink crest underCap band onHair",
    "tattoos": "tag picture color on area icon",
    "badges": "tag picture color",
    "balls": "tag texture relief color shine turn",
}

# The picture of name and number shows 400 mm of cloth. Each line has: height above the middle, size, greatest width,
# and the outline in pixels.
WRITING_PIXELS = 512
LINES = ((132, 76, 236, 4), (-24, 256, 250, 8))
BADGE_PLACE, BADGE_SIDE = "0.441 0.144", 0.075  # opposite the crest; as fractions of the shirt's picture


def add(parent, element, **fields):
    return xml.SubElement(parent, element, {name: str(value) for name, value in fields.items() if value is not None})


def add_to(parent, list_name, **fields):
    """Adds an entry to a field that is a list."""
    entries = parent.find(list_name)
    return add(add(parent, list_name) if entries is None else entries, "entry", **fields)


def piece_of(mesh):
    """The object that shows a mesh: Shirt for */Shirt and both/Shirt, HairBob for hair/Bob."""
    folder, name = mesh.split("/")
    return name if folder in ("*", "both") else folder.capitalize() + name


class Wardrobe:
    def __init__(self, content):
        self.rows = read_tables(content / "figures")
        for section, rows in self.rows.items():
            for row in rows:
                if unknown := set(row) - set(COLUMNS.get(section, "").split()):
                    raise Fault(f"wardrobe.table: [{section}] has no column {', '.join(sorted(unknown))}")
        self.values = {"$" + value.get("name"): value.get("is") for value in xml.parse(content / "values.xml").getroot()}
        self.materials = {material.get("name"): material
                          for material in xml.parse(content / "materials" / "Figures.xml").getroot()}
        pieces = self.rows["pieces"]
        self.caps = sorted({piece_of(row["mesh"]) for row in pieces if row.get("onHair") == "covers"})
        self.hair = sorted({piece_of(row["mesh"]) for row in pieces if "underCap" in row})

    def shine_of(self, material):
        numbers = self.materials[material].get("_SpecularColor", "0 0 0 0").split()
        return "#" + "".join(f"{round(float(number) * 255):02x}" for number in numbers)

    def is_light(self, color):
        red, green, blue = bytes.fromhex(self.values.get(color, color)[1:7])
        return 0.3 * red + 0.59 * green + 0.11 * blue > 128

    def dress(self, owner, material, row):
        appearance = add_to(owner, "AppearancesList", material=material, mainTexture=row.get("texture"),
                            tint=row.get("color"), specular=row.get("shine") or self.shine_of(material))
        if "print" in row:
            add_to(appearance, "otherTextures", textureName="_Print", texture=row["print"])
        if "weather" in row:
            appearance.attrib |= {"weatherAffected": "true", "defaultWeatherVariationsCategory": row["weather"]}

    @staticmethod
    def paint(look, piece, texture, **fields):
        rule = add_to(look, "BlitRulesList", **fields)
        add_to(rule, "blitInstances", goName=piece, destMaterialTextureName=texture)
        return rule

    def letter(self, look, piece, row):
        """Adds name and number on the back, and a place for a badge."""
        self.paint(look, piece, "_Print", blitTexture=row.get("print", "figures/Blank"), renderTextureMinSquare=768)
        anchor = add_to(look, "PositionAnchorRulesList", ruleTag="badge", blitRectCenter=BADGE_PLACE)
        add(anchor, "blitInstance", goName=piece, destMaterialTextureName="_Print")
        for line, (height, size, width, edge) in enumerate(LINES):
            rule = self.paint(look, piece, "_Writing", blitPriority=1, renderTextureMinSquare=WRITING_PIXELS,
                              writeText="true", writeInstanceRef=line)
            add(rule, "textPosition", cameraSize=200, offset=f"0 {height}")
            add(rule, "textDefinition", font="Headline", fontSizes="34; 48; 56", characterSize=round(size / 5.6, 2),
                widthBound=width, color=row["ink"], showOutline="true", outlineSize=edge,
                outlineColor="$ink" if self.is_light(row["ink"]) else "$white")

    # One function for each section of items.

    def skins(self, look, row):
        look.attrib |= {"GOName": "Body", "iconView": "face"}
        self.dress(look, "Skin", row)
        self.dress(add_to(look, "RelatedModelSpecsList", RelatedGOName="Arms"), "Skin", row)
        for character, face in FACES.items():
            head = add_to(look, "RelatedModelSpecsList", RelatedGOName="Head", applyOnCharacters=character)
            self.dress(head, "Face", row | {"print": "figures/" + face})

    def pieces(self, look, row):
        piece = piece_of(row["mesh"])
        look.set("GOName", piece)
        self.dress(look, row["material"], row)
        if "ink" in row:
            self.letter(look, piece, row)
        if "underCap" in row:
            add_to(look, "alternativeGOs", conditionRelation="Or", conditionNames="; ".join(self.caps),
                   GOName=piece_of(row["underCap"]))
        if row.get("onHair") == "covers":
            add_to(look, "excludedObjects", GONames="; ".join(self.hair))
        if row.get("onHair") == "around":
            self.fit_band(look, piece)

    def fit_band(self, look, piece):
        """Replaces the piece by a wider band for thick hair."""
        thick = [row for row in self.rows["pieces"] if "band" in row]
        for band in sorted({row["band"] for row in thick}):
            add_to(look, "alternativeGOs", conditionRelation="Or", GOName=piece_of(band),
                   conditionNames="; ".join(piece_of(row["mesh"]) for row in thick if row["band"] == band))
        add_to(look, "excludedObjects")
        add_to(look, "excludedObjects", GONames=piece, equippedItems="; ".join(row["tag"] for row in thick))

    @staticmethod
    def decal(row, area):
        return dict(blitMaterial="Decal", blitTexture=row["picture"], tint=row.get("color"), specular="#00000000",
                    blitPriority=1, customRects="true", destRect=area)

    def tattoos(self, look, row):
        self.paint(look, row["on"], "_Print", renderTextureMinSquare=768, **self.decal(row, row["area"].replace("_", " ")))

    def badges(self, look, row):
        look.set("equipIcon", row["picture"])
        add_to(look, "BlitRulesList", attachToPosition="true", positionAnchorRuleTag="badge",
               positionAnchorPivot="0.5 0.5", **self.decal(row, f"0 0 {BADGE_SIDE} {BADGE_SIDE}"))

    # The two templates.

    def looks(self):
        root = xml.Element("object", name="Looks")
        for expand in (self.skins, self.pieces, self.tattoos, self.badges):
            for row in self.rows[expand.__name__]:
                expand(add(add(root, "object", name=row["tag"]), "CharacterCustomizationModelSO",
                           iconView=row.get("icon"), officialKitSprite=row.get("crest")), row)
        for row in self.rows["balls"]:
            add(add(root, "object", name=row["tag"]), "BallCustomizationModelSO", material="Ball",
                mainTexture=row["texture"], normal=row.get("relief"), tint=row.get("color"),
                specular=row.get("shine", "#4040404d"), UiCustomRotation=row.get("turn", "0_0_0").replace("_", " "))
        return root

    def figure(self):
        root = xml.Element("object", name="Pieces", template="match/Skeleton")
        variant = add(root, "BuildCustomVariant")

        def piece(parent, mesh, material, active="false", path=""):
            name = piece_of(mesh)
            shown = add(parent, "object", name=name, active=active)
            add(shown, "FigurePiece", mesh=mesh.replace("*", "man"), materials=material)
            for character, build in BUILDS.items() if mesh.startswith("*") else ():
                add_to(variant, "fits", piece=path + name, Character=character, mesh=mesh.replace("*", build))
            return shown

        body = piece(root, "*/Body", "Skin")
        head = piece(body, "*/Head", "Face", "true", "Body/")
        add(head, "Eyelids")
        add(head, "Grief", man="figures/ManFaceSad", woman="figures/WomanFaceSad")
        piece(body, "*/Arms", "Skin", "true", "Body/")
        add_to(variant, "fits", piece="Body/Arms", Character="Goalkeeper", mesh="")  # wears long sleeves and gloves
        meshes = {row[column]: row["material"] for row in self.rows["pieces"]
                  for column in ("mesh", "underCap", "band") if column in row}
        for mesh, material in meshes.items():
            piece(root, mesh, material)
        return root


def main(content, output):
    wardrobe = Wardrobe(content)
    output.mkdir(parents=True, exist_ok=True)
    for root in (wardrobe.looks(), wardrobe.figure()):
        xml.indent(root, "    ")
        xml.ElementTree(root).write(output / (root.get("name") + ".xml"), encoding="utf-8")


if __name__ == "__main__":
    try:
        main(*map(Path, sys.argv[1:]))
    except Fault as fault:
        sys.exit(str(fault))
    except KeyError as missing:
        sys.exit(f"wardrobe.table: there is no {missing}")
