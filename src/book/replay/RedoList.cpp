#include "book/replay/RedoList.hpp"

#include "engine/SceneFields.hpp"

namespace App
{

HOVRA_COMPONENT(RedoList)

void RedoList::Initialize(Callback<void(Ref<CalcBookmark::CalcResult>)> onTapUse)
{
    _onTapUse = std::move(onTapUse);
    _isResting = false;
}

} // namespace App
