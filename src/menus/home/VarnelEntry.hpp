#pragma once
#include "core/SceneDefine.hpp"

namespace App
{

// What the record book's scene opens on.
struct VarnelEntry
{
    static constexpr auto Scene = SceneDefine::StaticScene::Varnel;
    bool OpensBookmarkList = false;
    int64_t CharacterId = 0; // whose stories
};

} // namespace App
