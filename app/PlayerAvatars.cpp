#include "app/PlayerAvatars.h"

#include "app/GameUtils.h"
#include "app/opponent/AIPlayerDatabase.h"
#include "app/PlayerData.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/storage/Settings.h"

using namespace engine;

static std::vector<std::string> Names() {
    return Sprite::NamesIn("avatars");
}
static int Valid(int index) {
    return index >= 0 && index < PlayerAvatars::Count() ? index : 0;
}

int PlayerAvatars::Count() {
    return static_cast<int>(Names().size());
}
PlayerAvatars::Picture PlayerAvatars::Get(int index) {
    return Count() > 0 ? Sprite::Find(Names()[Valid(index)]) : nullptr;
}
int PlayerAvatars::RandomIndex(std::string_view forName) {
    if (!forName.empty()) {
        const std::vector<int> fitting = AIPlayerDatabase::AvatarsFor(forName);
        std::vector<int> ofFigures = fitting;
        std::erase_if(ofFigures, [](int avatar) { return !AIPlayerDatabase::FaceOf(avatar); });
        if (ofFigures.size() > 1) std::erase(ofFigures, GetSelectedIndex());  // no bot gets the player's own
        return GameUtils::Random(ofFigures.empty() ? fitting : ofFigures);
    }
    return Count() > 0 ? Random::Shared().Range(0, Count()) : 0;
}
PlayerAvatars::Picture PlayerAvatars::GetSubmitButtonSprite() {
    return Sprite::Find("ui/ButtonGo");
}

int PlayerAvatars::GetSelectedIndex() {
    return Valid(Settings::Shared().GetInt(PrefKey));
}
void PlayerAvatars::Select(int index) {
    if (Count() == 0) return;
    Settings::Shared().SetInt(PrefKey, Valid(index));
    Settings::Shared().Save();
    if (PlayerData* player = PlayerData::Instance()) player->ApplyLocalAvatarSprite(GetSelected());
}
