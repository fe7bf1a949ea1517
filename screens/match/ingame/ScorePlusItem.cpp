#include "screens/match/ingame/ScorePlusItem.h"

#include "engine/scene/Type.h"
#include "engine/ui/TextMesh.h"

static const auto type = engine::Describe<ScorePlusItem>("ScorePlusItem")
                             .Field("Points", &ScorePlusItem::Points)
                             .Field("FirstExtra", &ScorePlusItem::FirstExtra)
                             .Field("SecondExtra", &ScorePlusItem::SecondExtra);

void ScorePlusItem::Setup(const std::string& points, const std::string& firstExtra, const std::string& secondExtra) {
    Points->SetText(points);
    if (FirstExtra) FirstExtra->SetText(firstExtra);
    if (SecondExtra) SecondExtra->SetText(secondExtra);
}
