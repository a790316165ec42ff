/*
 * Draws one entry of the portal: its points and message, who it came from and the state of its
 * heart. Initialize fills a cell anew, and SetGoodFinish changes it right after a heart is given.
 * Taps go out through OnClickGood and OnClickFriend, which SnsPortalWindow sets after Initialize;
 * the hearts themselves are kept there.
 */
#include "friends/portal/SnsPortalListItem.hpp"

#include "data/queries/sns/MstSnsRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "records/master/web.hpp"
#include "records/user/profile.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SnsPortalListItem)

namespace
{

auto Sources() { return Master().Get<MstSnsPointFromParamRecord>(); }

} // namespace

void SnsPortalListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_newMark, _ownInfo, _friendIcon, _goodFinish, _goodBalloon, _friendListItem, _point, _message,
        _goodPoint, _goodButton));
}

void SnsPortalListItem::WhenCreated()
{
    // The lambda reads OnClickGood at the time of the tap, so the owner can set or replace it
    // later.
    UIUtil::AddListener(_goodButton, {this, [this] { OnClickGood(); }});
}

void SnsPortalListItem::Initialize(const SnsHistoryData& history, Time lastCheckTime)
{
    const auto source = Sources().Get(history.IdOfMstSnsPointFrom);
    const bool isOwn = history.PresenterUserId == Hub()->GetUserId();
    // Strictly later: SnsPortalWindow stores the time of the latest entry, so that same entry is
    // not new at the next visit.
    UIUtil::SetDisplay(_newMark, history.PresentDateTime > lastCheckTime);
    UIUtil::SetText(_point, "+" + std::to_string(FieldOf(source, &MstSnsPointFromParamRecord::GetSnsPoint)));
    UIUtil::SetText(_message, FieldOf(source, &MstSnsPointFromParamRecord::PortalMessage));
    UIUtil::SetDisplay(_ownInfo, isOwn);
    UIUtil::SetDisplay(_goodBalloon, false);
    // The player's own entries and those without profile data show neither row nor heart. For the
    // others exactly one of _goodButton and _goodFinish is visible, depending on Liked.
    const bool isKnown = !isOwn && history.PresenterDisplayData;
    UIUtil::SetDisplay(_friendListItem, isKnown);
    UIUtil::SetDisplay(_goodButton, isKnown && !history.Liked);
    UIUtil::SetDisplay(_goodFinish, isKnown && history.Liked);
    UIUtil::SetDisplay(_friendIcon, isKnown && Hub<ShopAndFriends>()->IsFriend(history.PresenterUserId));
    if (isKnown)
        ShowPresenter(history);
}

void SnsPortalListItem::ShowPresenter(const SnsHistoryData& history)
{
    const auto presenter = MakeRef<FriendData>();
    presenter->FriendId = history.PresenterUserId;
    presenter->ProfileDisplayData = history.PresenterDisplayData;
    _friendListItem->Initialize(presenter, FriendListItem::DispMode::SnsPortal,
        {this, [this](FriendListItem::ButtonType button, FriendListItem*) { OnClickFriend(button); }});
}

void SnsPortalListItem::SetGoodFinish()
{
    // The points are those of GoodPortal, for the heart, not those of the entry. The balloon goes
    // away at the next Initialize.
    const auto liked = GetRecord(Sources(), MstSnsPointFromEnum::GoodPortal);
    UIUtil::SetText(_goodPoint, "+" + std::to_string(FieldOf(liked, &MstSnsPointFromParamRecord::GetSnsPoint)));
    UIUtil::SetDisplay(_goodButton, false);
    UIUtil::SetDisplay(_goodFinish, true);
    UIUtil::SetDisplay(_goodBalloon, true);
}

} // namespace App
