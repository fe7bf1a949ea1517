#pragma once
#include <string>

// A reply with `count` invented friends, of whom the last `online` are online.
std::string FriendsReply(int count, int online);
