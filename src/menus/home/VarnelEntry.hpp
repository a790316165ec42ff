#pragma once
#include "core/App.hpp"

namespace App
{

// What the record book's scene opens on, the next time it is loaded.
struct VarnelEntry
{
    static inline bool OpensBookmarkList = false;
    static inline int64_t CharacterId = 0; // whose stories
};

} // namespace App
