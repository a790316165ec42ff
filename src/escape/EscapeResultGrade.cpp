#include "escape/EscapeResultGrade.hpp"

#include "audio/AudioManager.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/escape.hpp"
#include "records/user/item_model.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EscapeResultGrade)

void EscapeResultGrade::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _anim, _btnOk, _rankIcon, _itemModelIcons));
}

void EscapeResultGrade::WhenCreated()
{
    UIUtil::SetDisplay(_root, false);
    UIUtil::AddListener(_btnOk, {this, [this] { _close = true; }});
}

Routine EscapeResultGrade::Play(int64_t eventId, int64_t dungeonId, MstEscapeClearRankTypeEnum rank)
{
    _close = false;
    UIUtil::SetButtonInteractable(_btnOk, false);
    _rankIcon->Initialize(rank, true);
    const MasterdataAccessor& master = MasterdataAccessor::Instance();
    size_t shown = 0;
    for (const auto& reward : GetRankRewardList(master.Get<MstEscapeRecord>().Get(eventId), master, dungeonId, rank))
        if (const auto item = CreateItemModel(reward);
            item && item->ItemId > 0 && item->ItemCount > 0 && shown < _itemModelIcons.size())
        {
            UIUtil::SetDisplay(_itemModelIcons[shown], true);
            _itemModelIcons[shown++]->Initialize(item);
        }
    for (; shown < _itemModelIcons.size(); ++shown)
        UIUtil::SetDisplay(_itemModelIcons[shown], false);

    AudioManager::PlaySe(SeMap::BundleCue::Se_New_02);
    UIUtil::SetDisplay(_root, true);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Default");
    UIUtil::PlaySafe(_anim, "Loop");
    UIUtil::SetButtonInteractable(_btnOk, true);
    while (!_close)
        co_yield Frame();
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
    UIUtil::SetDisplay(_root, false);
}

} // namespace App
