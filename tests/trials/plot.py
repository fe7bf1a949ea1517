"""Draws the month of the scripted player, a small chart for each figure, and the curve of the career."""
WIDTH, HEIGHT, LEFT, TOP, BOTTOM = 240, 190, 56, 34, 34
CHARTS = [("level", 1, "#2f80ed"), ("coins", 2, "#d99a00"), ("cash", 3, "#27ae60"), ("career stage", 4, "#eb5757")]


def chart(days, title, column, color):
    most = max(max(day[column] for day in days), 1)
    right, ground = WIDTH - 12, HEIGHT - BOTTOM
    points = " ".join(
        f"{LEFT + (right - LEFT) * day[0] / days[-1][0]:.1f},{ground - (ground - TOP) * day[column] / most:.1f}"
        for day in days
    )
    return (
        f'<text x="{LEFT}" y="20" font-weight="bold">{title}</text>'
        f'<path d="M{LEFT} {TOP}V{ground}H{right}" fill="none" stroke="#999"/>'
        f'<g text-anchor="end"><text x="{LEFT - 5}" y="{TOP + 4}">{most:,.0f}</text>'
        f'<text x="{LEFT - 5}" y="{ground + 4}">0</text><text x="{right}" y="{ground + 18}">day {days[-1][0]:.0f}</text></g>'
        f'<polyline points="{points}" fill="none" stroke="{color}" stroke-width="2.5" stroke-linejoin="round"/>'
    )


def month(days, path):
    groups = [f'<g transform="translate({i * WIDTH})">{chart(days, *what)}</g>' for i, what in enumerate(CHARTS)]
    size = f'width="{WIDTH * len(CHARTS)}" height="{HEIGHT}"'
    head = f'<svg xmlns="http://www.w3.org/2000/svg" {size} font-family="sans-serif" font-size="12" fill="#333">'
    path.write_text("\n".join([head, f'<rect {size} fill="#fff"/>', *groups, "</svg>\n"]))


def chances(games, medals):
    """A table with a chapter a row: each stage's game, and how many tries in a hundred bring a medal, two and three."""
    cells = [
        " ".join([game, *(f"{100 * sum(won >= least for won in stage) / len(stage):.0f}" for least in (1, 2, 3))])
        for game, stage in zip(games, medals)
    ]
    rows = [["chapter"] + [""] * 8, ["---:"] + ["---"] * 8]
    rows += [[str(i // 8 + 1), *cells[i : i + 8]] for i in range(0, len(cells), 8)]
    return "".join(f"| {' | '.join(row)} |\n" for row in rows)


def career(medals, path):
    """How many of a stage's tries brought a medal, two and three. Thin lines separate chapters; the aim is dashed."""
    left, top, right, ground, step = 44, 14, 940, 220, 896 / (len(medals) - 1)

    def height(share):
        return ground - (ground - top) * share

    def curve(least, color, width):
        shares = [sum(won >= least for won in stage) / len(stage) for stage in medals]
        points = " ".join(f"{left + step * i:.1f},{height(share):.1f}" for i, share in enumerate(shares))
        return f'<polyline points="{points}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linejoin="round"/>'

    lines = [f'<path d="M{left + step * (i - 0.5):.1f} {top}V{ground}" stroke="#ccc"/>' for i in range(8, len(medals), 8)]
    lines += [f'<path d="M{left} {height(s):.1f}H{right}" stroke="#eee"/>' for s in (0.25, 0.5, 0.75, 1)]
    aim = f"M{left + step * 9:.1f} {height(0.9):.1f}L{right} {height(0.35):.1f}"
    lines += [f'<path d="{aim}" stroke="#2f80ed" stroke-dasharray="5 4"/>']
    lines += [curve(3, "#f2c94c", 1.5), curve(2, "#9aa5b1", 1.5), curve(1, "#b0683a", 3)]
    lines += [f'<text x="{left - 6}" y="{height(s) + 4:.0f}" text-anchor="end">{s:.0%}</text>' for s in (0, 0.5, 1)]
    lines += [f'<text x="{left + step * i:.0f}" y="{ground + 18}">{i + 1}</text>' for i in range(0, len(medals), 8)]
    size = 'width="960" height="250"'
    head = f'<svg xmlns="http://www.w3.org/2000/svg" {size} font-family="sans-serif" font-size="12" fill="#333">'
    path.write_text("\n".join([head, f'<rect {size} fill="#fff"/>', *lines, "</svg>\n"]))
