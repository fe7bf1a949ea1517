#pragma once
// The pictures from which players choose theirs: those of content/pictures/avatars, by their names. The first one is
// the default.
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
    static Picture Get(int index);  // the default one where there is no such; none without any
    static Picture GetDefault() { return Get(0); }
    static int RandomIndex(std::string_view forName = {});  // of a woman or a man, as that name is; without one, of any
    static Picture GetSubmitButtonSprite();                 // of the panel in which he chooses

    static int GetSelectedIndex();
    static Picture GetSelected() { return Get(GetSelectedIndex()); }
    static void Select(int index);  // for good
};
