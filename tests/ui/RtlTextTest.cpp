#include <gtest/gtest.h>

#include "app/LocalizationManager.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "ui/layout/RtlRow.h"
#include "ui/text/RtlTextEx.h"

using namespace engine;

static TextAlignment AlignmentOf(const RtlTextEx& text) {
    return text.Get<&TextStyle::alignment>();
}

TEST(RtlText, ChangesSidesWithTheLanguage) {
    TestWorld world;
    auto* texts = World::Create("texts")->AddComponent<LocalizationManager>();
    auto* row = World::Create("row");
    auto* icon = World::Create("icon", row)->AddComponent<RectTransform>();
    icon->SetAnchors({0.1f, 0}, {0.3f, 1});
    icon->SetPivot({0, 0.5f});
    icon->SetAnchoredPosition({20, 5});
    row->AddComponent<RtlRow>();
    auto add = [](TextAlignment alignment) {
        SceneObject* object = World::Create("text");
        object->SetActive(false);
        auto* text = object->AddComponent<RtlTextEx>();
        text->Set<&TextStyle::alignment>(alignment);
        object->SetActive(true);
        return text;
    };
    RtlTextEx *left = add(TextAlignment::TopLeft), *middle = add(TextAlignment::MiddleCenter);
    RtlTextEx* fixed = add(TextAlignment::TopLeft);
    fixed->ConfigureRtlAlignment(TextAlignment::TopCenter);

    EXPECT_EQ(AlignmentOf(*left), TextAlignment::TopRight);
    EXPECT_EQ(AlignmentOf(*middle), TextAlignment::MiddleCenter);
    EXPECT_EQ(AlignmentOf(*fixed), TextAlignment::TopCenter);
    EXPECT_TRUE(left->Get<&TextStyle::rightToLeft>());
    EXPECT_EQ(AlignmentOf(*World::Clone(left->Owner())->Get<RtlTextEx>()), TextAlignment::TopRight);
    EXPECT_NEAR(icon->AnchorMin().x, 0.7f, 1e-6f);
    EXPECT_EQ(icon->Pivot(), Vector2(1, 0.5f));
    EXPECT_EQ(icon->AnchoredPosition(), Vector2(-20, 5));

    texts->ChangeLanguage("en");
    EXPECT_EQ(AlignmentOf(*left), TextAlignment::TopLeft);
    EXPECT_EQ(AlignmentOf(*fixed), TextAlignment::TopLeft);
    EXPECT_FALSE(left->Get<&TextStyle::rightToLeft>());
    EXPECT_EQ(icon->AnchorMin().x, 0.1f);
    EXPECT_EQ(icon->AnchoredPosition(), Vector2(20, 5));
}

TEST(RtlText, RemembersItsOutline) {
    TestWorld world;
    auto* text = World::Create("text")->AddComponent<RtlTextEx>();
    text->SetOutlineWidth(0.4f);
    text->SetOutlineEnabled(false);
    text->SetOutlineEnabled(false);
    EXPECT_EQ(text->OutlineWidth(), 0);
    text->SetOutlineEnabled(true);
    EXPECT_EQ(text->OutlineWidth(), 0.4f);
}
