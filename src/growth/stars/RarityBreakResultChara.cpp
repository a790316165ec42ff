/*
 * Shows a coat's picture during its star presentation. Initialize picks the picture and starts
 * showing it, IsLoaded tells when it is there, and PlayIn, PlayChange and PlayMove each wait for
 * one clip to end, then start a loop that runs on without being waited for.
 */
#include "growth/stars/RarityBreakResultChara.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(RarityBreakResultChara)

void RarityBreakResultChara::Bind(SceneFields& fields) { fields.Bind(NAMED(_picture, _effect, _animation)); }

void RarityBreakResultChara::WhenCreated()
{
    // Both stay hidden until their clip is due: the picture until PlayIn, the effect until
    // PlayChange.
    UIUtil::SetDisplay(_effect, false);
    UIUtil::SetDisplay(_picture, false);
}

void RarityBreakResultChara::Initialize(int64_t styleId, bool isLast)
{
    _isLast = isLast;
    const auto images = GetRecords(Master().Get<MstPlayerImageRecord>(), styleId);
    _hasPicture = images.size() > 1; // with a single one there is nothing to change
    if (!_hasPicture)
        return;
    // With pictures for stars 3 and 5, the last star shows the one for 5, any other step the one
    // for 3.
    const auto [first, last] =
        std::ranges::minmax_element(images, {}, [](const auto& image) { return image->RarityId; });
    _picture->Show((*(isLast ? last : first))->Id, SpineManager::Type::Large);
}

Routine RarityBreakResultChara::PlayIn()
{
    UIUtil::SetDisplay(_picture, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "In");
    UIUtil::PlaySafe(_animation, _isLast ? "ChangeWait" : "Loop");
}

Routine RarityBreakResultChara::PlayChange()
{
    UIUtil::SetDisplay(_effect, true);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Change");
    UIUtil::PlaySafe(_animation, "ChangeLoop");
}

Routine RarityBreakResultChara::PlayMove()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Move01");
    UIUtil::PlaySafe(_animation, "MoveLoop01");
}

} // namespace App
