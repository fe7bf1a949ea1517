#pragma once
#include <string>

// The reply with so many made-up friends, of whom the last `online` are.
std::string FriendsReply(int count, int online);
