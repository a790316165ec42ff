/*
 * Lists the stories that have to be read before a character tells more, with that character's
 * picture above. Setup refreshes the read marks, sorts the rows, fills the grid and starts Open,
 * which waits for the picture before it shows anything. The grid asks for its rows through
 * UpdateItem, which reads the stored _setting, so that must be complete before the grid is
 * refreshed. Close plays "Out" and then tells the caller.
 */
#include "camp/windows/CampStoryInfoWindow.hpp"

#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/user/DramaSceneDataExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/drama.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>
#include <tuple>

namespace App
{

HOVRA_COMPONENT(CampStoryInfoListItem)
HOVRA_COMPONENT(CampStoryInfoWindow)

void CampStoryInfoListItem::Setup(int64_t nowOpenedDramaId, const StoryProgress::BondStoryNeedCharaData& needCharaData)
{
    // Null when the user has no data for this character; the icon is told so, and the Suspend
    // check has to test for it first.
    const auto chara = GetCharaData(&Hub()->User(), needCharaData.CharaId);
    const auto scene = Master().Get<MstDramaSceneRecord>().Get(needCharaData.ConditionDramaId);
    _icon->Setup({.Parent = GetSceneObject(),
        .CharaId = needCharaData.CharaId,
        .ConditionDramaReaded = needCharaData.Readed,
        .ConditionCharaExists = chara != nullptr,
        .CharaAutoDisplay = true,
        .NowOpen = nowOpenedDramaId == needCharaData.OwnDramaId,
        .Suspend = chara && chara->CurCharaStatus == CharaData::CharaStatus::Suspend});
    _icon->Display();
    _icon->PlayNowOpenLoop();
    UIUtil::SetText(_textCharaName, Text(Hub<Belongings>()->GetCharacterName(needCharaData.CharaId, 0)));
    UIUtil::SetText(_textCondition, Text(FieldOf(scene, &MstDramaSceneRecord::TitleName)));
}

// ---- the window

void CampStoryInfoWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _anim, _imgChara, _textDetail, _btnClose, _grid));
}

void CampStoryInfoWindow::WhenCreated()
{
    UIUtil::AddListener(_btnClose, {this, &CampStoryInfoWindow::OnTapBack});
    _grid->OnUpdateItem().AddListener({this, &CampStoryInfoWindow::UpdateItem});
}

// The keys count in order, and false goes before true: rows whose condition is their own story,
// own story not yet read, condition read, character present, then the lower OwnDramaId. A row with
// own 30 and condition 30 therefore stands before one with own 10 and condition 12, since the
// first key decides before the ids are compared. Equal rows keep their order.
std::vector<CampStoryInfoWindow::NeedCharaData> CampStoryInfoWindow::Sort(
    std::vector<NeedCharaData> needed, const UserData& user)
{
    const auto key = [&user](const NeedCharaData& need)
    {
        const auto own = GetDramaSceneData(&user, need.OwnDramaId);
        return std::tuple(need.OwnDramaId != need.ConditionDramaId,
            own && own->CurStatus == DramaSceneData::Status::Read, !need.Readed, !GetCharaData(&user, need.CharaId),
            need.OwnDramaId);
    };
    std::ranges::stable_sort(needed, {}, key);
    return needed;
}

void CampStoryInfoWindow::Setup(Setting setting)
{
    // Without a character nothing opens, and the last setting stays.
    if (setting.CharaId <= 0)
        return;
    // The same character as last time: rows, text and picture are already in place, so it just
    // opens again.
    if (setting.CharaId == _setting.CharaId)
        return Do({this, &CampStoryInfoWindow::Open});
    _setting = std::move(setting);
    const UserData& user = Hub()->User();
    // This must run before Sort, which uses Readed as one of its keys.
    for (NeedCharaData& need : _setting.NeedCharaDatas) // a row shows what has to be heard first, not what follows
        need.Readed = IsRead(GetDramaSceneData(&user, need.ConditionDramaId).get());
    _setting.NeedCharaDatas = Sort(std::move(_setting.NeedCharaDatas), user);
    SpriteManager::SetCharaKneeUp(_imgChara, _setting.CharaId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    UIUtil::SetText(_textDetail,
        Message::Get(
            MstMessageTypeEnum::DramaReleaseConditionInfo, {Hub<Belongings>()->GetCharacterName(_setting.CharaId, 0)}));
    // The grid needs the new count before its rows are refreshed; Focus then brings it back to the
    // first row.
    _grid->SetMaxItemCount(int(_setting.NeedCharaDatas.size()), false);
    _grid->ForceUpdateItems();
    _grid->Focus(0);
    Do({this, &CampStoryInfoWindow::Open});
}

Routine CampStoryInfoWindow::Open()
{
    UIUtil::SetButtonInteractable(_btnClose, false);
    UIUtil::SetDisplay(_root, false);
    // The root stays hidden during the load, so the window doesn't appear with an old picture or
    // none.
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    UIUtil::SetDisplay(_root, true);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Default");
    UIUtil::SetButtonInteractable(_btnClose, true);
}

Routine CampStoryInfoWindow::Close()
{
    UIUtil::SetButtonInteractable(_btnClose, false);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Out");
    // Called after "Out" has finished, so the caller can go on without cutting the clip short.
    _setting.OnCloseCallback();
}

void CampStoryInfoWindow::UpdateItem(int index, SceneObject* item)
{
    // An index outside the list leaves the item as it is.
    if (index >= 0 && size_t(index) < _setting.NeedCharaDatas.size())
        item->Get<CampStoryInfoListItem>()->Setup(_setting.NowOpenedDramaId, _setting.NeedCharaDatas[size_t(index)]);
}

} // namespace App
