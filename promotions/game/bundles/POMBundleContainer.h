#pragma once
// On the object "data" of a progressive offer's package: how its section of the shop looks.
#include <string>
#include <vector>

#include "app/packages/AssetBundleContainer.h"
#include "engine/base/Math.h"
#include "match/StringTuple.h"

// The colours of one item's card.
struct POMItemUIDataSO {
    engine::Color textsColor, outlinesColor, progressBarColor, bottomStrokeColor, strokeColor, blackStrokeColor;
    engine::Color backgroundColor, backgroundColor2, priceUnderlineColor, gradientColor, insideGradientColor;
    engine::Color insideStrokeColor;
};

class POMBundleContainer : public AssetBundleContainer {
public:
    engine::Color divider1Color, divider2Color;
    engine::Ref<engine::SceneObject> header, prize;
    std::vector<engine::Ref<engine::SceneObject>> itemsCotent;  // these two: one for each item, in their order
    std::vector<POMItemUIDataSO> itemsUIData;
    std::vector<StringTuple> localizationIds;

    int GetChildCount() const override;
    std::string GetLocalizationId(const std::string& id) const;  // the package's own text key for `id`, or `id`
    bool IsCompleteFor(int itemCount) const;
};
