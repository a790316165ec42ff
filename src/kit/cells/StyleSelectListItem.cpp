/*
 * Shows one player style as a selectable card whose marks, figures and button depend on the screen
 * it serves. Initialize stores the style, mode, sort parameter and a status worked out from the
 * style, then draws the names and calls UpdateDisp. UpdateDisp clears the marks, draws the icons
 * and the figure, and branches by mode to the function that sets marks and button. The later steps
 * read the stored fields, so these must be set first.
 */
#include "kit/cells/StyleSelectListItem.hpp"

#include "core/Message.hpp"
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/EventWindows.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "hub/style/Styles.hpp"
#include "records/master/battle.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StyleSelectListItem)

namespace
{

// Stands in for the initial rarity when a style has no record.
constexpr int64_t UsualRarity = 3;

// The tests run from narrow to wide: what isn't playable is Invalid, what can also be put in a
// party is Playable, and only the rest is split by CurCharaStatus into Suspend and Temporary.
StyleSelectListItem::Status GetStatus(const PlayerStyleData* style)
{
    using enum StyleSelectListItem::Status;
    if (!IsPlayable(style))
        return Invalid;
    if (IsPartyEditable(style))
        return Playable;
    return style->CurCharaStatus == CharaData::CharaStatus::Suspend ? Suspend : Temporary;
}

int64_t GetInitRarity(const MstPlayerStyleRecord* style) { return style ? style->InitRarityId : UsualRarity; }

} // namespace

void StyleSelectListItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_nullSelect, _nullNotPlayable, _nullCanJoinOrder, _nullRarityBreakQuestOpen, _nullInParty,
        _nullName, _newBadge, _comBadge, _notPlayableText, _rarityBreakQuestOpenStatusText, _inPartyStatusText));
    fields.Bind(NAMED(_styleNameText, _charaNameText, _lvText, _paramText, _weaponTypeIcon, _attributionIcon,
        _panelPointIcon, _starOfFateIcon, _rarityStarList, _styleImage, _button));
}

void StyleSelectListItem::WhenCreated()
{
    // The listeners are attached once and read _style when they fire, so a reused cell reports the
    // style it shows now, and a cell without one stays silent.
    UIUtil::AddListener(_button,
        {this, [this]
            {
                if (_style)
                    OnTapItem(_style);
            }});
    UIUtil::AddListenerLongPress(_button,
        {this, [this]
            {
                if (_style)
                    OnPressItem(_style);
            }});
}

void StyleSelectListItem::SetButton(bool isOn) { UIUtil::SetButtonInteractable(_button, isOn); }
void StyleSelectListItem::SetSelector(bool isShown) { UIUtil::SetDisplay(_nullSelect, isShown); }

void StyleSelectListItem::SetForceRarityIcon(int64_t rarityId)
{
    // A rarity of 3 lights the stars at index 0, 1 and 2 and hides the others. Zero hides them
    // all, and a rarity above the size of the list lights them all.
    for (size_t i = 0; i < _rarityStarList.size(); ++i)
        UIUtil::SetDisplay(_rarityStarList[i], int64_t(i) < rarityId);
}

void StyleSelectListItem::Initialize(const Ref<PlayerStyleData>& style, Mode mode, SortParam::Type paramType)
{
    _style = style;
    _mode = mode;
    _paramType = paramType;
    // The status is worked out only here. UpdateDisp uses the stored value, so a style whose
    // status has changed needs Initialize again, as do its names and stars.
    _status = GetStatus(style);
    SpriteManager::SetStyleStrip(_styleImage, GetStyleId(), _loadInfo);
    ShowNames();
    UpdateDisp();
}

void StyleSelectListItem::ShowNames()
{
    const auto record = GetStyleRecord(_style);
    UIUtil::SetText(_styleNameText, record ? record->DisplayName : Text(""));
    UIUtil::SetText(_charaNameText, GetDisplayName(GetChara(Master(), GetStyleId())));
    UIUtil::SetText(_lvText, GetCharaLevelText(_style));
    const bool isLevelShown = _paramType == SortParam::Type::Lv;
    UIUtil::SetDisplay(_lvText, isLevelShown);
    UIUtil::SetDisplay(_nullName, !isLevelShown);
    // A playable style shows the rarity it has reached; any other shows the one it would start
    // with.
    SetForceRarityIcon(IsPlayable(_style) ? GetStyleRarityId(GetStyleId()) : GetInitRarity(record));
}

void StyleSelectListItem::UpdateDisp()
{
    // The mode functions mostly switch marks on, so everything is switched off first; otherwise a
    // reused cell would keep the marks of its last style.
    for (SceneObject* mark : std::initializer_list<SceneObject*>{
             _nullNotPlayable, _nullCanJoinOrder, _nullRarityBreakQuestOpen, _nullInParty, _comBadge, _newBadge})
        UIUtil::SetDisplay(mark, false);
    if (const auto record = GetStyleRecord(_style))
    {
        const auto element = GetMagicAttribution(record, Master());
        _weaponTypeIcon->Initialize(record->WeaponCategoryId);
        _attributionIcon->Initialize(
            FieldOf(element, &MstMagicAttributionRecord::Attribution), AttributionIcon::StatusType::None, true);
    }
    ShowParam();
    // This mark is the same in every mode, which is why the mode functions below set no text of
    // their own for Suspend.
    if (_status == Status::Suspend)
        ShowMark(_nullNotPlayable, _notPlayableText, MstMessageTypeEnum::UnselectedRoute);
    switch (_mode)
    {
    // Image selection is the strictest mode: only Playable leaves the button on. The other modes
    // let some or all of the remaining statuses through.
    case Mode::ImageSelect: return SetButton(_status == Status::Playable);
    case Mode::AbilityPanel: return ShowAbilityPanelMarks();
    case Mode::RarityBreak: return ShowRarityBreakMarks();
    case Mode::Recollection: return ShowRecollectionMarks();
    }
}

void StyleSelectListItem::ShowParam()
{
    const bool hasStars = _mode == Mode::RarityBreak || _mode == Mode::Recollection;
    UIUtil::SetDisplay(_starOfFateIcon, hasStars);
    UIUtil::SetDisplay(_panelPointIcon, _mode == Mode::AbilityPanel);
    UIUtil::SetDisplay(_paramText, _mode != Mode::ImageSelect);
    if (_mode == Mode::AbilityPanel)
    {
        _panelPointIcon->InitializeByStyleId(GetSceneObject(), GetStyleId());
        const int64_t points = IsPlayable(_style) ? AbilityPanelUtil::GetRemainPoint(GetStyleId()) : 0;
        UIUtil::SetText(_paramText, std::to_string(points) + "pt");
    }
    else if (hasStars)
    {
        _starOfFateIcon->Initialize(GetSceneObject(), GetStyleId());
        // With 40 stars held and 100 needed for the next step the text reads "40/100". Once the
        // last step is paid for there is no next need, and it reads just "40".
        const std::string stars = std::to_string(GetCurrentStarOfFate(GetStyleId()));
        UIUtil::SetText(_paramText,
            IsPayMaxStarOfFate(_style, Master())
                ? stars
                : stars + "/" + std::to_string(GetCurrentNeedStarOfFate(_style).NeedCount));
    }
}

void StyleSelectListItem::ShowMark(SceneObject* mark, Label* text, MstMessageTypeEnum message)
{
    UIUtil::SetDisplay(mark, true);
    UIUtil::SetText(text, Message::Get(message));
}

// ---- panels

void StyleSelectListItem::ShowAbilityPanelMarks()
{
    const bool isHere = _status == Status::Playable || _status == Status::Temporary;
    UIUtil::SetDisplay(_comBadge, isHere && Hub<AbilityPanels>()->IsUpgradablePanel(GetStyleId()));
    // False means that the badge isn't forced off; whether it appears is decided by the panels.
    SetNewBadge(false);
    SetButton(_status != Status::Invalid);
    if (_status == Status::Invalid)
        ShowMark(_nullNotPlayable, _notPlayableText, MstMessageTypeEnum::JoinStatusInvalid);
    else if (isHere)
        ShowPartyMark();
}

void StyleSelectListItem::SetNewBadge(bool forceDisable)
{
    bool isNew = false;
    // Each rarity from the initial one to the current one is checked, both included: a style that
    // began at 3 and stands at 5 is looked up for 3, 4 and 5, and one unseen panel is enough for
    // the badge.
    if (!forceDisable && AbilityPanelUtil::IsUpgradableAbilityPanel(_style))
        for (int64_t rarity = GetInitRarity(GetStyleRecord(_style)); rarity <= GetStyleRarityId(GetStyleId()); ++rarity)
            isNew |= !AppPrefs::GetNewAbilityPanels(GetStyleId(), rarity).empty();
    UIUtil::SetDisplay(_newBadge, isNew);
}

void StyleSelectListItem::ShowPartyMark()
{
    // The wall defense party counts only while such an event is playable. It also takes
    // precedence, so a style that is in both kinds of party gets the wall defense text.
    const bool isOnWall = EventWindows::GetEventTimeInfoList(false).GetPlayable(MstEventTypeEnum::WallDefense)
        && IsInWallDefenseParty(_style);
    if (isOnWall || IsInParty(_style))
        ShowMark(_nullInParty, _inPartyStatusText,
            isOnWall ? MstMessageTypeEnum::InPartyWallDefense : MstMessageTypeEnum::InParty);
}

// ---- stars

void StyleSelectListItem::ShowRarityBreakMarks()
{
    // The button stays on for every status, also for a style that can't be broken or hasn't
    // joined.
    SetButton(true);
    switch (_status)
    {
    case Status::Suspend: return;
    case Status::Temporary: return ShowMark(_nullNotPlayable, _notPlayableText, MstMessageTypeEnum::CannotRarityBreak);
    case Status::Playable:
        // Either reason is enough for the badge: a quest that can be unlocked, or a rarity break
        // that the style's parts allow.
        UIUtil::SetDisplay(_comBadge,
            CanUnlockRarityBreakQuest(_style) || Hub<Styles>()->GetPartRarityBreakableCnt(GetStyleId()).first);
        return ShowQuestMark();
    case Status::Invalid:
        UIUtil::SetDisplay(_comBadge, CanJoinOrder(_style));
        if (CanJoinOrder(_style))
            UIUtil::SetDisplay(_nullCanJoinOrder, true);
        else
            ShowMark(_nullNotPlayable, _notPlayableText, MstMessageTypeEnum::JoinStatusInvalid);
    }
}

void StyleSelectListItem::ShowQuestMark()
{
    const auto& master = Master();
    const int64_t paid = GetUseStarOfFateStepRarityId(_style, master), now = GetStyleRarityId(GetStyleId());
    const int64_t most = GetMaxRarity(GetStyleRecord(_style), master);
    // The mark appears while the rarity paid for is ahead of the one reached. With most at 5, now
    // 4 and paid 5, both tests fail and the text is the Max one. With now 3 and paid 5, now + 1 is
    // 4, still below 5, so the next quest is a normal one.
    if (now < paid)
        ShowMark(_nullRarityBreakQuestOpen, _rarityBreakQuestOpenStatusText,
            paid < most || now + 1 < most ? MstMessageTypeEnum::RarityBreakQuestNormal
                                          : MstMessageTypeEnum::RarityBreakQuestMax);
}

// ---- what stays

void StyleSelectListItem::ShowRecollectionMarks()
{
    SetButton(true);
    // Temporary and Invalid share one text here, unlike in the rarity break mode.
    if (_status == Status::Temporary || _status == Status::Invalid)
        ShowMark(_nullNotPlayable, _notPlayableText, MstMessageTypeEnum::JoinStatusInvalid);
}

} // namespace App
