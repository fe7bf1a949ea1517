"""Draws the month of the scripted player: a small chart for each figure, side by side."""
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
