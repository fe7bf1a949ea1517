#pragma once
// The avatar pictures that players choose from: content/pictures/avatars, sorted by name. The first one is the default.
#include <memory>
#include <string_view>

namespace engine {
class Sprite;
}

class PlayerAvatars {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    static constexpr const char* PrefKey = "player_avatar_index";

    static void EnsureLoaded() { Count(); }
    static int Count();
    static Picture Get(int index);  // the default one for an invalid index; nullptr if there are no pictures
    static Picture GetDefault() { return Get(0); }
    static int RandomIndex(std::string_view forName = {});  // a woman or a man, to fit the name; any without a name
    static Picture GetSubmitButtonSprite();                 // for the panel with the choice

    static int GetSelectedIndex();
    static Picture GetSelected() { return Get(GetSelectedIndex()); }
    static void Select(int index);  // also saves the choice
};
