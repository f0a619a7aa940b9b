#!/usr/bin/env python3
"""Shows a character in motion without the app: a sheet with one row a clip and some moments of it side by side.

    tools/pose.py content/resourcestx/tx/characters/guide.character sheet.png [CLIP ...]

Needs rsvg-convert and ImageMagick.
"""
import json, os, re, subprocess, sys, tempfile
import xml.etree.ElementTree as ET

SVG = "http://www.w3.org/2000/svg"
ET.register_namespace("", SVG)
ET.register_namespace("xlink", "http://www.w3.org/1999/xlink")
MOMENTS = 8


def read(path):
    text = open(path, encoding="utf-8").read()
    text = re.sub(r'("(?:[^"\\]|\\.)*")|//[^\n]*', lambda m: m.group(1) or "", text)
    return json.loads(text)


def clip_named(rig, name, folder):
    """One of the character's own, under any of its names, or one that it shares with the others of its folder."""
    clip = rig["clips"].get(name)
    if isinstance(clip, dict):
        return clip
    if isinstance(clip, list):
        first, *others = (json.loads(json.dumps(clip_named(rig, each, folder))) for each in clip)
        for other in others:
            for part, moves in other["moves"].items():
                first["moves"].setdefault(part, {}).update(moves)
        return first
    if clip:
        return clip_named(rig, clip, folder)
    clip = read(os.path.join(folder, name + ".clip"))
    each = clip["moves"].pop("*", None)
    if each:
        clip["moves"] |= {p["name"]: each for p in rig["parts"] if p.get("parent")}
    return clip


def at(keys, time):
    """The value of a track at a time: soft between the keys, texts change at once."""
    before = keys[0]
    for after in keys:
        if after[0] > time:
            if isinstance(before[1], str) or after is before:
                return before[1:]
            part = (time - before[0]) / (after[0] - before[0])
            part = part * part * (3 - 2 * part)
            return [a + (b - a) * part for a, b in zip(before[1:], after[1:])]
        before = after
    return before[1:]


def matrix(pivot, moves, time):
    """Shift, turn and scale around the pivot as an SVG transform; y goes up in the moves and down in the drawing."""
    dx, dy = at(moves["at"], time) if "at" in moves else (0, 0)
    turn = at(moves["turn"], time)[0] if "turn" in moves else 0
    scale = at(moves["scale"], time) if "scale" in moves else [1, 1]
    x, y = pivot
    return f"translate({x + dx:.2f} {y - dy:.2f}) rotate({-turn:.2f}) scale({scale[0]:.4f} {scale[-1]:.4f}) translate({-x} {-y})"


def pose(svg, rig, clip, time):
    root = ET.fromstring(svg)
    groups = {g.get("id"): g for g in root.iter(f"{{{SVG}}}g") if g.get("id")}
    moves = clip["moves"]
    parts = {p["name"]: p for p in rig["parts"]}

    def place(name):
        part = parts[name]
        own = matrix(part["pivot"], moves.get(name, {}), time)
        return (place(part["parent"]) + " " if part.get("parent") else "") + own

    left, top, width, height = map(float, root.get("viewBox").split())
    whole = matrix((left + width / 2, top + height), moves.get("", {}), time)
    strokes = {key: value for key, value in root.items() if key.startswith("stroke")}
    page = ET.Element(f"{{{SVG}}}svg", strokes, viewBox=f"{left - width * .2} {top - height * .15} {width * 1.4} {height * 1.2}")
    for child in root:
        if child.tag == f"{{{SVG}}}defs":
            page.append(child)
    stage = ET.SubElement(page, f"{{{SVG}}}g", {"transform": whole})
    for part in rig["parts"]:
        name = part["name"]
        track = moves.get(name, {})
        shown = name
        if "shows" in part:
            shown = at(track["show"], time)[0] if "show" in track else part["shows"][0]
        if shown not in groups:
            sys.exit(f"no group '{shown}' for part '{name}'")
        alpha = at(track["alpha"], time)[0] if "alpha" in track else 1
        holder = ET.SubElement(stage, f"{{{SVG}}}g", {"transform": place(name), "opacity": str(alpha)})
        groups[shown].attrib.pop("display", None)
        holder.append(groups[shown])
    return ET.tostring(page)


def main():
    source, target, wanted = sys.argv[1], sys.argv[2], sys.argv[3:]
    rig = read(source)
    svg = open(os.path.splitext(source)[0] + ".svg", encoding="utf-8").read()
    font = subprocess.run(["fc-match", "-f", "%{file}", "Andika"], capture_output=True, text=True, check=True).stdout
    with tempfile.TemporaryDirectory() as folder:
        rows = []
        for name, clip in rig["clips"].items():
            if name not in wanted if wanted else isinstance(clip, str) and clip in rig["clips"]:
                continue
            clip = clip_named(rig, name, os.path.dirname(source))
            row = []
            for i in range(MOMENTS):
                picture = f"{folder}/{len(rows)}_{i}.png"
                subprocess.run(["rsvg-convert", "-h", "300", "-b", "#dff0ea", "-o", picture],
                               input=pose(svg, rig, clip, clip["length"] * i / MOMENTS), check=True)
                row.append(picture)
            rows.append(f"{folder}/row{len(rows)}.png")
            subprocess.run(["convert", *row, "+append", "-gravity", "northwest", "-font", font, "-pointsize", "22",
                            "-annotate", "+8+4", name, rows[-1]], check=True)
        subprocess.run(["convert", *rows, "-append", target], check=True)


main()
