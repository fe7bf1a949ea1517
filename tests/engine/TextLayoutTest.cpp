#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

#include "engine/base/Installation.h"
#include "engine/base/Log.h"
#include "engine/text/DistanceField.h"
#include "engine/text/FontFaces.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"
#include "engine/text/TextTags.h"

namespace engine {

// The characters as they stand from left to right.
static std::string OnScreen(std::string_view text, const TextStyle& style) {
    TextLayout layout(text, style);
    std::u16string characters = ToUtf16(ReadTags(text).text), shown;
    std::vector<int> order(characters.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(),
                     [&](int a, int b) { return layout.Character(a).x < layout.Character(b).x; });
    for (int i : order) shown += characters[i];
    return ToUtf8(shown);
}

TEST(Text, PersianAndEnglishStandInTheirOrder) {
    struct Case {
        const char* text;
        bool rightToLeft;
        const char* shown;
    } cases[] = {
        {"Goal 12!", false, "Goal 12!"},
        {"گل 12!", true, "!12 لگ"},
        {"Goal, گل", false, "Goal, لگ"},
        {"تیم Red Star برد", true, "درب Red Star میت"},
        {"<color=#FFFFFF>100</color> / <color=#FEFE01>5</color>", true, "5 / 100"},
        {"سکه +30", true, "+30 هکس"},
        {"زمان 3:45", true, "3:45 نامز"},
        {"(گل)", true, "(لگ)"},
    };
    for (const Case& c : cases) {
        TextStyle style;
        style.rightToLeft = c.rightToLeft;
        std::string shown = OnScreen(c.text, style);
        if (c.text[0] == '(') std::swap(shown.front(), shown.back());  // brackets are mirrored, not moved
        EXPECT_EQ(shown, c.shown) << c.text;
    }
}

static std::vector<Rect> Pictures(std::string_view text, TextStyle style = {}) {
    std::vector<Rect> pictures;
    for (const TextGlyph& glyph : TextLayout(text, style).glyphs) pictures.push_back(glyph.atlas);
    return pictures;
}

TEST(Text, LettersJoinAcrossColorsAndDigitsFollowTheLanguage) {
    auto letters = Pictures("ببب");
    ASSERT_EQ(letters.size(), 3u);
    EXPECT_FALSE(letters[0] == letters[1] || letters[1] == letters[2] || letters[0] == letters[2]);
    EXPECT_EQ(Pictures("شمشیر"), Pictures("ش<color=red>مش</color>یر"));

    TextStyle persian;
    persian.persianDigits = true;
    EXPECT_EQ(Pictures("25", persian), Pictures("۲۵"));
    EXPECT_EQ(Pictures("0 / 55%", persian), Pictures("۰ / ٪۵۵"));
    EXPECT_EQ(Pictures("PLAYER_25", persian), Pictures("PLAYER_25"));
}

TEST(Text, PersianZerosStandApart) {
    TextStyle style;
    style.size = GlyphAtlas::kPixelsPerEm;
    TextLayout layout("۰۰", style);
    ASSERT_EQ(layout.glyphs.size(), 2u);
    const float gap = layout.glyphs[1].place.x - layout.glyphs[0].place.Right();
    EXPECT_GT(gap + 2 * GlyphAtlas::kReach, 0) << "their rings touch";
}

TEST(Text, TagsStyleAndForeignTextStaysPlain) {
    struct Case {
        const char* text;
        const char* shown;
    } cases[] = {
        {"<b>a<i>b</b>c</i>", "abc"}, {"<size=19>km/h </size>85", "km/h 85"},
        {"1 < 2 > 0", "1 < 2 > 0"},   {"<u>a</u><size=x>", "<u>a</u><size=x>"},
        {"<color=green>New", "New"},  {"<color=#12345>a", "<color=#12345>a"},
    };
    for (const Case& c : cases) EXPECT_EQ(ReadTags(c.text).text, c.shown);

    TaggedText tagged = ReadTags("a<color=#FF000080>b<size=40>c</size></color>d");
    ASSERT_EQ(tagged.spans.size(), 4u);
    EXPECT_EQ(tagged.spans[2].size, 40);
    EXPECT_EQ(tagged.spans[2].color.Bytes(), 0x800000FFu);
    EXPECT_FALSE(tagged.spans[3].colored);

    EXPECT_EQ(ReadTags(NeutraliseTags("<b>Ali</b>")).spans.size(), 1u);
    TextStyle plain;
    plain.tags = false;
    EXPECT_EQ(PreferredTextSize(NeutraliseTags("<b>Ali</b>"), {}), PreferredTextSize("<b>Ali</b>", plain));
}

TEST(Text, ForeignNamesLeaveTheSentenceInOrder) {
    TextLayout layout("beat " + NeutraliseTags("علی") + " 3", {});
    EXPECT_GT(layout.Character(11).x, layout.Character(8).x);  // the number is after the name, to its right
    EXPECT_EQ(layout.glyphs.size(), TextLayout("beat علی 3", {}).glyphs.size());
}

TEST(Text, LinesBreakAtSpacesAndAlign) {
    constexpr const char* text = "The keeper dives to the left, and the ball curls round the wall.\n\nGoal";
    TextStyle style;
    style.size = 20;
    Rect box{10, 20, 200, 300};
    struct Case {
        TextAlignment alignment;
        float across, up;  // fraction of the free space that is left of a line, and below the last line
    } cases[] = {
        {TextAlignment::TopLeft, 0, 1}, {TextAlignment::MiddleCenter, 0.5f, 0.5f}, {TextAlignment::BottomRight, 1, 0}};
    for (const Case& c : cases) {
        style.alignment = c.alignment;
        TextLayout layout(text, style, box);
        ASSERT_GE(layout.lines.size(), 5u);
        EXPECT_EQ(layout.lines.back().end, layout.CharacterCount());
        EXPECT_NEAR(layout.bounds.y, box.y + (box.height - layout.bounds.height) * c.up, 0.01f);
        for (const TextLine& line : layout.lines) {
            EXPECT_LE(line.bounds.width, box.width);
            EXPECT_NEAR(line.bounds.x, box.x + (box.width - line.bounds.width) * c.across, 0.01f);
        }
    }
    EXPECT_EQ(Mirrored(TextAlignment::TopLeft), TextAlignment::TopRight);
    EXPECT_EQ(Mirrored(TextAlignment::BottomCenter), TextAlignment::BottomCenter);

    style.alignment = TextAlignment::TopJustified;
    TextLayout filled(text, style, box);
    EXPECT_NEAR(filled.lines[0].bounds.width, box.width, 0.01f);
    EXPECT_LT(filled.lines.back().bounds.width, 100);
}

TEST(Text, NoWordIsLeftAloneInTheLastLine) {
    for (const char* text : {"Every win earns you points and moves you up",
                             "هر برد امتیاز دارد و تو را بالاتر می‌برد"}) {
        for (TextAlignment alignment : {TextAlignment::TopLeft, TextAlignment::MiddleCenter}) {
            TextStyle style;
            style.alignment = alignment;
            const float width = PreferredTextSize(text, style).x * 0.9f;
            const TextLayout layout(text, style, {0, 0, width, 200});
            ASSERT_EQ(layout.lines.size(), 2u);
            EXPECT_NEAR(layout.lines[0].bounds.width, layout.lines[1].bounds.width, width / 4);
        }
    }
}

TEST(Text, PersianAndBeginsTheNextLine) {
    struct Case {
        const char* text;
        int secondLine;                                            // its first character
    } cases[] = {{"7 ساعت و 59 دقیقه", 7}, {"توپ جلو افتاد", 8}};  // the second only has a word that ends like it
    for (const Case& c : cases) {
        const TextLayout layout(c.text, {}, {0, 0, PreferredTextSize(c.text, {}).x * 0.75f, 200});
        ASSERT_EQ(layout.lines.size(), 2u) << c.text;
        EXPECT_EQ(layout.lines[1].first, c.secondLine) << c.text;
    }
}

TEST(Text, PreferredSizeIsJustEnough) {
    for (const char* text : {"Free kick", "ضربه آزاد ", "<size=50>5</size>/7"}) {
        TextStyle style;
        Vector2 size = PreferredTextSize(text, style);
        EXPECT_EQ(TextLayout(text, style, {0, 0, size.x, size.y}).lines.size(), 1u) << text;
    }
    EXPECT_GT(PreferredTextSize("Free kick", {}, 100).y, PreferredTextSize("Free kick", {}).y);
}

TEST(Text, AutoSizeTakesTheLargestThatFits) {
    TextStyle style;
    style.autoSize = true;
    style.smallestSize = 10;
    style.largestSize = 60;
    constexpr const char* text = "Play with friends <size=30>now</size>";
    auto sizeIn = [&](float width, float height) { return TextLayout(text, style, {0, 0, width, height}).size; };
    EXPECT_EQ(sizeIn(2000, 100), 60);
    EXPECT_EQ(sizeIn(20, 10), 10);
    TextLayout layout(text, style, {0, 0, 200, 80});
    EXPECT_LE(layout.bounds.height, 80);
    EXPECT_LE(layout.bounds.width, 200);
    style.smallestSize = layout.size + 0.5f;
    EXPECT_EQ(sizeIn(200, 80), style.smallestSize);  // nothing larger fits
}

// The dots below "minutes" would lie on "seconds" and make another word of it.
TEST(Text, PersianLinesNeverTouch) {
    const TextStyle style{.rightToLeft = true, .autoSize = true, .lineSpacing = 0.5f};
    const TextLayout layout("35 دقیقه و 57 ثانیه", style, {0, 0, 120, 44});
    ASSERT_EQ(layout.lines.size(), 2u);
    const float margin = layout.size * GlyphAtlas::kReach / GlyphAtlas::kPixelsPerEm;
    float lowest = 100, highest = -100;  // of the upper line, of the lower line
    for (const TextGlyph& glyph : layout.glyphs)
        if (glyph.index < layout.lines[1].first)
            lowest = std::min(lowest, glyph.place.y + margin);
        else
            highest = std::max(highest, glyph.place.Top() - margin);
    EXPECT_GT(lowest, highest + 0.1f * layout.size);
    EXPECT_LE(layout.bounds.height, 44.01f);
}

TEST(Text, WhatDoesNotFitIsCutAsAsked) {
    struct Case {
        TextOverflow overflow;
        bool wrap, cut;
    } cases[] = {{TextOverflow::Show, false, false},
                 {TextOverflow::Cut, false, true},
                 {TextOverflow::Ellipsis, false, true},
                 {TextOverflow::Ellipsis, true, true},
                 {TextOverflow::Cut, true, true}};
    for (const Case& c : cases) {
        for (bool rightToLeft : {false, true}) {
            TextStyle style;
            style.overflow = c.overflow;
            style.wrap = c.wrap;
            style.rightToLeft = rightToLeft;
            Rect box{0, 0, 150, 60};
            TextLayout layout(rightToLeft ? "همه فریاد می‌زنند و توپ به تور می‌خورد"
                                          : "Everybody shouts as the ball hits the net",
                              style, box);
            EXPECT_EQ(layout.cut, c.cut);
            EXPECT_EQ(layout.lines.size(), 1u);
            EXPECT_EQ(layout.bounds.width <= box.width * 1.001f, c.cut);
            if (c.overflow != TextOverflow::Ellipsis) continue;
            const TextGlyph& dots = rightToLeft ? layout.glyphs.front() : layout.glyphs.back();
            EXPECT_EQ(dots.atlas, Pictures("…")[0]);
        }
    }
}

TEST(Text, CaretsCountUtf16Units) {
    TextLayout layout("a\U0001F600b", {});
    EXPECT_EQ(layout.CharacterCount(), 4);
    EXPECT_EQ(layout.glyphs.back().index, 3);
    EXPECT_FLOAT_EQ(layout.Character(4).x, layout.bounds.Right());
    EXPECT_EQ(layout.Character(4).width, 0);

    TextStyle persian;
    persian.rightToLeft = true;
    TextLayout joined("لا", persian);  // two letters in one picture
    EXPECT_EQ(joined.glyphs.size(), 1u);
    EXPECT_GT(joined.Character(0).x, joined.Character(1).x);
    EXPECT_FLOAT_EQ(joined.Character(2).x, joined.bounds.x);

    EXPECT_EQ(TextLayout("", {}).lines.size(), 1u);  // a field without text has a place for the caret
}

TEST(Text, MissingFontsAreTold) {
    FontFaces::Shared().SetFolder("/nowhere");
    {
        LogCapture log;
        EXPECT_TRUE(TextLayout("Goal", {}).glyphs.empty());
        EXPECT_TRUE(log.Has("/nowhere/NotoSans-Regular.ttf is missing", LogLevel::Error));
    }
    FontFaces::Shared().SetFolder(Installation::Fonts());
    EXPECT_EQ(TextLayout("Goal", {}).glyphs.size(), 4u);
}

TEST(Text, DistanceFieldMeasuresFromTheEdge) {
    std::vector<Edge> square = {{{4, 4}, {12, 4}}, {{12, 4}, {12, 12}}, {{12, 12}, {4, 12}}, {{4, 12}, {4, 4}}};
    auto field = DistanceField(square, {0, 0}, 16, 16, 4);
    auto at = [&](int x, int y) { return static_cast<int>(field[y * 16 + x]); };
    EXPECT_EQ(at(8, 4), 128 + 16);  // half a pixel inside
    EXPECT_EQ(at(8, 3), 128 - 16);
    EXPECT_EQ(at(8, 8), 128 + 112);
    EXPECT_EQ(at(0, 0), 0);

    // Overlapping parts of an outline have no edge between them; otherwise thick letters would have scratches.
    for (float bottom : {2.0f, 4.0f}) {  // crosses the square, or touches it
        const Vector2 corners[] = {{7, bottom}, {15, bottom}, {15, 16 - bottom}, {7, 16 - bottom}};
        std::vector<Edge> both = square;
        for (int i = 0; i < 4; ++i) both.push_back({corners[i], corners[(i + 1) % 4]});
        field = DistanceField(both, {0, 0}, 16, 16, 4);
        EXPECT_GT(at(11, 8), 128 + 80);
    }
}

TEST(Text, AtlasGrowsAndKeepsItsPictures) {
    GlyphAtlas atlas;
    std::vector<uint8_t> picture(100 * 100, 7);
    GlyphAtlas::Area first = atlas.Add(100, 100, picture.data());
    int height = atlas.Height();
    std::fill(picture.begin(), picture.end(), 9);
    while (atlas.Height() == height) EXPECT_FALSE(atlas.Add(100, 100, picture.data()).Empty());
    EXPECT_EQ(atlas.Pixels()[(first.y + 99) * GlyphAtlas::kWidth + first.x + 99], 7);
    EXPECT_GT(atlas.TakeDirty().height, height - 100);
    EXPECT_TRUE(atlas.TakeDirty().Empty());
}

}  // namespace engine
