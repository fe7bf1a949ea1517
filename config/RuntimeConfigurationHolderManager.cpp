#include "config/RuntimeConfigurationHolderManager.h"

DESCRIBE(RuntimeConfigurationHolderManager) {}
