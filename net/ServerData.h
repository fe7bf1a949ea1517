#pragma once
#include <string>

#include "config/BuildConfigurationData.h"
#include "engine/base/EnumNames.h"

enum class ServerCategory {
    Local,
    Development,
    Staging,
    Live,
    Test,
    Developer1,  // developers' own servers from here on; Developer1 is this machine
    NVirginia,
    Developer2,
    Developer3,
    Developer4,
    Developer5,
    Dev_db_nv,
    Developer6,
    Developer7
};

// A game server.
struct ServerData {
    using ServerCategory = ::ServerCategory;

    ServerCategory category = ServerCategory::Local;
    BuildConfigurationPredefinedSet defaultForSet1 = BuildConfigurationPredefinedSet::NONE;
    BuildConfigurationPredefinedSet defaultForSet2 = BuildConfigurationPredefinedSet::NONE;
    BuildConfigurationPredefinedSet defaultForSet3 = BuildConfigurationPredefinedSet::NONE;
    std::string display_name;
    std::string url;
    int server_port = 0;
    int local_port = 0;  // of its HTTP service
};

template <>
struct engine::EnumNames<ServerCategory> {
    using Category = ServerCategory;
    static constexpr EnumName<Category> names[] = {{"Local", Category::Local},
                                                   {"Development", Category::Development},
                                                   {"Staging", Category::Staging},
                                                   {"Live", Category::Live},
                                                   {"Test", Category::Test},
                                                   {"Developer1", Category::Developer1},
                                                   {"NVirginia", Category::NVirginia},
                                                   {"Developer2", Category::Developer2},
                                                   {"Developer3", Category::Developer3},
                                                   {"Developer4", Category::Developer4},
                                                   {"Developer5", Category::Developer5},
                                                   {"Dev_db_nv", Category::Dev_db_nv},
                                                   {"Developer6", Category::Developer6},
                                                   {"Developer7", Category::Developer7}};
};
template <>
struct engine::EnumNames<BuildConfigurationPredefinedSet> {
    using Set = BuildConfigurationPredefinedSet;
    static constexpr EnumName<Set> names[] = {{"NONE", Set::NONE},
                                              {"EDITOR", Set::EDITOR},
                                              {"DEVELOPMENT", Set::DEVELOPMENT},
                                              {"TEST_CONFIG", Set::TEST_CONFIG},
                                              {"TEST_BUNDLES", Set::TEST_BUNDLES},
                                              {"LIVE", Set::LIVE}};
};
