#pragma once

namespace engine {

// Frees the cached XML of all scenes and templates. Files that are needed again are read again, so call this after
// loading a large scene that is loaded only once.
void ForgetContentFiles();

}  // namespace engine
