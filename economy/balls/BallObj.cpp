#include "economy/balls/BallObj.h"

#include "economy/balls/BallJsonData.h"
#include "ui/shell/UIData.h"

std::shared_ptr<const engine::Sprite> BallObj::GetBallIconForUi() const {
    const UIData* pictures = UIData::Get();
    return pictures && BallData ? pictures->GetBallCategoryData(BallData->category).disabledIcon : nullptr;
}
