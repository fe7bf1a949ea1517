#pragma once

namespace engine {

// Frees the text of all scenes and templates that have been read. Whatever is needed again is read again, so this is
// for the moment after a large scene that comes only once.
void ForgetContentFiles();

}  // namespace engine
