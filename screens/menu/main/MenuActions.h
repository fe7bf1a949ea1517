#pragma once
// Actions that the buttons of several pages share.
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Ref.h"

namespace engine {
class SceneObject;
}

namespace menus {

bool IsOnline();  // connected, and not logged in for offline play
bool HasInternet();
bool HasLearntBags();  // false until the player has done the lesson about bags, from which nothing may lead him away

void TellSkillsPanel(std::string_view message);  // about the shop that opens over it

// `area`: the section that the shop shows first; empty: it decides itself.
void OpenShop(bool fromFooter, const std::string& area = {});

// Whether the friends' page can open. If not, the player is asked for the login or the permission that it needs.
bool MayVisitFriends();
void ChooseFriendsSection();  // gifts after a press on the gift button, else playing

void LoginForPrize();  // at the social network, behind the panel that waits for the connection

void ShowAll(const std::vector<engine::Ref<engine::SceneObject>>& objects, bool shown);

// Puts a copy of the template into the middle of the placeholder. nullptr if either is missing.
engine::SceneObject* Instantiate(const engine::SceneObject* original, engine::SceneObject* placeholder);

}  // namespace menus
