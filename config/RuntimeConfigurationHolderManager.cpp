#include "config/RuntimeConfigurationHolderManager.h"

static const auto type = engine::Describe<RuntimeConfigurationHolderManager>("RuntimeConfigurationHolderManager");
