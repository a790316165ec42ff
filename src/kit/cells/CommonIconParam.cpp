/*
 * Drives the signs around a card's picture for a style, weapon, spirit, accessory or magic stone.
 * Initialize stores the setting and picks one Show method by DispMode; that method clears the
 * corners, shows what applies and ends with the parameter below the picture. Signs for who uses a
 * piece replace each other in the top right corner, the first match winning. Signs that share a
 * place are faded against each other by ShowTurns, which EachFrame calls again as the shared alpha
 * moves.
 */
#include "kit/cells/CommonIconParam.hpp"

#include "core/Message.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/common/MstEventTypeEnumExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "engine/Clock.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/HubHooks.hpp"
#include "hub/party/TeamName.hpp"
#include "records/master/battle.hpp"
#include "records/master/common.hpp"
#include "records/master/drama.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/quest.hpp"
#include "records/master/weapon.hpp"
#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CommonIconParam)

namespace
{

// Asked anew at each use. It switches both the join status and the search for a piece's user over
// to the wall defence parties.
bool IsWallDefense() { return HubHooks::GetWallDefenseRecord() != nullptr; }

List<MstAttributionEnum> GetRecommended(const PartyEditQuestInfo* quest)
{
    if (!quest)
        return {};
    auto [element, recommended] = quest->GetRecommendAttributions();
    // The quest's own element goes to the front: Fire with a recommended Slash gives Fire, Slash.
    // Without a quest the list is empty.
    recommended.insert(recommended.begin(), element);
    return recommended;
}

// Stories of the quest's own chapter that somebody could still tell at its camps.
bool IsCampOpen(const PlayerStyleData* style, const PartyEditQuestInfo* quest)
{
    // The quest is tested first because the rest reads through it. The style must not be null
    // here; ShowStyle has returned by then if it is.
    return quest && IsCamp(quest->EventType) && IsPartyEditable(style)
        && HasCampStory(GetCharaDataByStyleId(style->StyleId), quest->QuestRecord);
}

} // namespace

void CommonIconParam::Bind(SceneFields& fields)
{
    // Everything is optional, as a card may have just some of these signs. Methods called directly
    // on a sign therefore need a test for its presence first.
    fields.BindOptional(NAMED(_attributionIcon, _weaponTypeIcon, _gradeRoot, _gradeIcon, _gradeColors));
    fields.BindOptional(NAMED(_nullProtection, _nullCharaIcon, _characterIcon, _nullEquip, _equiptText, _nullCanEdit,
        _canEditText, _canEditCanvasGroup, _nullCamp, _campCanvasGroup, _comBadge));
    fields.BindOptional(NAMED(_nullKeyChara, _nullEventBonus, _nullLockIcon, _eventBonusTemplate,
        _seasonChallengeBonusTemplate, _bonusCanvasGroup, _lockCanvasGroup));
    fields.BindOptional(NAMED(_nullDispParam, _paramText, _lvText, _limitBreakIconList, _rarityStarList));
    fields.BindOptional(NAMED(_animationSpeed, _animationWaitTime));
}

void CommonIconParam::Initialize(const Setting& setting)
{
    // Kept as a whole, since ShowBonus, ShowUser and EachFrame read it later on.
    _setting = setting;
    // Lets EachFrame start working.
    _isSet = true;
    _currentAnimationAlpha = setting.DefaultAnimationAlpha;
    // A Show method whose own piece is missing returns at once and leaves the signs as they were;
    // an empty place needs AllHide.
    switch (setting.DispMode)
    {
    case Mode::Character: return ShowStyle();
    case Mode::Weapon: return ShowWeapon();
    case Mode::Spirit:
    case Mode::ProtectionSpirit: return ShowSpirit();
    case Mode::Accessory: return ShowAccessory();
    case Mode::MagicStone: return ShowMagicStone();
    }
}

void CommonIconParam::ShowStyle()
{
    const PlayerStyleData* style = _setting.StyleItemSetting.StyleData;
    if (!style)
        return;
    const PartyEditQuestInfo* quest = _setting.QuestInfo;
    const auto record = Master().Get<MstPlayerStyleRecord>().Get(style->StyleId);
    const List<MstAttributionEnum> recommended = GetRecommended(quest);

    // Cleared first, since a style without a weapon category would otherwise keep the icon of the
    // card's former content.
    HideTopLeftIcons();
    const auto attribution = FieldOf(GetMagicAttribution(record, Master()), &MstMagicAttributionRecord::Attribution);
    ShowAttribution(attribution, recommended);
    if (const auto category = GetWeaponCategory(Master(), style->StyleId); category && _weaponTypeIcon)
    {
        UIUtil::SetDisplay(_weaponTypeIcon, true);
        _weaponTypeIcon->Initialize(
            category->Id, WeaponTypeIcon::CalcStatusType(category->MainAttribution, recommended));
    }

    HideTopRightIcons();
    // Outside of editing the corner stays without a join status and badge, as it has just been
    // cleared.
    if (_setting.StyleItemSetting.IsEdit)
        ShowJoinStatus(style);
    UIUtil::SetDisplay(_nullCamp, IsCampOpen(style, quest));
    // Comes after the join status and the camp sign, because their opacity depends on whether both
    // are on.
    ShowTurns();

    HideMiddleRightIcons();
    if (quest)
    {
        // For other event types the layer stays null, which hides the key character sign below.
        const auto layer =
            IsKeyCharacter(quest->EventType) ? GetWorldLayerRecord(quest->QuestRecord, Master()) : nullptr;
        const int64_t charaId = FieldOf(record, &MstPlayerStyleRecord::CharaId);
        UIUtil::SetDisplay(_nullKeyChara, layer && App::IsKeyCharacter(layer, Master(), charaId));
        // The count turns into a bool, so one entry or several in the list show the same sign.
        ShowBonus(std::ranges::count(quest->GetEventBonusStyleId(), style->StyleId));
    }

    SetParamStyle(_setting.StyleItemSetting.SortParam);
}

void CommonIconParam::ShowAttribution(MstAttributionEnum attribution, const List<MstAttributionEnum>& recommended)
{
    if (!_attributionIcon)
        return;
    UIUtil::SetDisplay(_attributionIcon, true);
    _attributionIcon->Initialize(attribution, AttributionIcon::CalcStatusType(attribution, recommended));
}

// Why somebody can't be added to the party.
void CommonIconParam::ShowJoinStatus(const PlayerStyleData* style)
{
    // One reason is shown at most, and being suspended outranks being in a party.
    if (!IsPartyEditable(style))
        ShowStatus(Message::Get(MstMessageTypeEnum::JoinStatusSuspend));
    else if (IsWallDefense())
    {
        // Numbers from 1 on are parties; anything lower means that the character is in none of
        // them. The team's name goes in front of the message.
        if (const int32_t partyNo = GetSameCharaInWallDefenseParty(style, _setting.LocalPartys); partyNo >= 1)
            ShowStatus(GetTeamName(MstPartyNoEnum(partyNo)) + Message::Get(MstMessageTypeEnum::InParty));
    }
    else if (IsSameCharaInCurrentParty(style, _setting.CurrentParty))
        ShowStatus(Message::Get(MstMessageTypeEnum::InParty));

    // The hub may have no Bonds, so that is tested before asking. The badge doesn't depend on the
    // status above and can stand beside it.
    const auto bonds = Hub<Bonds>();
    UIUtil::SetDisplay(_comBadge, !_setting.StyleItemSetting.IsDungeon && bonds && bonds->IsExistBondReward(style));
}

void CommonIconParam::ShowWeapon()
{
    const WeaponData* weapon = _setting.WeaponItemSetting.Weapon;
    if (!weapon)
        return;
    HideTopLeftIcons();
    // Grades count from 1 and the colours from 0: with three colours, grade 3 takes index 2, while
    // 0 and 4 hide the sign.
    const bool isGraded = weapon->Grade >= 1 && weapon->Grade <= int64_t(_gradeColors.size());
    UIUtil::SetDisplay(_gradeRoot, isGraded);
    if (isGraded)
        UIUtil::SetColor(_gradeIcon, _gradeColors[size_t(weapon->Grade) - 1]);
    const int64_t attributionId = FieldOf(GetWeaponRecord(weapon), &MstWeaponRecord::Attribution);
    // An id of 0 isn't looked up. Unlike a style, a weapon shows no icon for None.
    const auto attribution = attributionId ? Master().Get<MstMagicAttributionRecord>().Get(attributionId) : nullptr;
    if (attribution && attribution->Attribution != MstAttributionEnum::None)
        ShowAttribution(attribution->Attribution, GetRecommended(_setting.QuestInfo));

    // ShowUser clears the corner just when it has something to show, so a weapon that nobody uses
    // depends on this call.
    HideTopRightIcons();
    ShowUser(weapon, _setting.WeaponItemSetting.IsDispOtherParty);
    HideMiddleRightIcons();
    SetLockIcon(weapon->IsLock);
    SetParamWeapon(_setting.WeaponItemSetting.DispParam);
}

void CommonIconParam::ShowAccessory()
{
    const AccessoryData* accessory = _setting.AccessoryItemSetting.Accessory;
    if (!accessory)
        return;
    HideTopLeftIcons();
    HideTopRightIcons();
    ShowUser(accessory, _setting.AccessoryItemSetting.IsDispOtherParty);
    HideMiddleRightIcons();
    SetLockIcon(accessory->IsLock);
    // Without a quest the bonus sign stays hidden by the clearing above.
    if (const PartyEditQuestInfo* quest = _setting.QuestInfo)
        ShowBonus(std::ranges::count(quest->GetEventBonusAccessoryId(), accessory->AccessoryId));
    // The lock and the bonus must both be decided by now, as they share a place.
    ShowTurns();
    SetParamAccessory(_setting.AccessoryItemSetting.DispParam);
}

void CommonIconParam::ShowSpirit()
{
    const SpiritData* spirit = _setting.SpiritItemSetting.Spirit;
    if (!spirit)
        return;
    const bool isProtection = _setting.DispMode == Mode::ProtectionSpirit;
    HideTopLeftIcons();
    HideTopRightIcons();
    ShowSpiritUser(spirit);
    HideMiddleRightIcons();
    SetLockIcon(spirit->IsLock);
    if (const PartyEditQuestInfo* quest = _setting.QuestInfo)
    {
        // A protection spirit gets no bonus sign in the season challenge, even if the quest lists
        // it.
        const bool isWithoutBonus = isProtection && quest->EventType == MstEventTypeEnum::SeasonChallenge;
        ShowBonus(!isWithoutBonus && std::ranges::count(quest->GetEventBonusSpiritId(), spirit->SpiritId));
    }
    ShowTurns();
    if (isProtection)
        SetParamProtectionSpirit(_setting.SpiritItemSetting.DispParam);
    else
        SetParamSpirit(_setting.SpiritItemSetting.DispParam);
}

void CommonIconParam::ShowSpiritUser(const SpiritData* spirit)
{
    const auto& own = _setting.SpiritItemSetting;
    // In the footer a spirit whose protection isn't open shows that status in place of its user.
    if (own.IsFooter && !IsOpenProtection(spirit, Master()))
        return ShowStatus(Message::Get(MstMessageTypeEnum::JoinStatusSuspend));
    // Passed twice: as a piece of gear, and as a spirit for the protection checks.
    ShowUser(spirit, own.IsDispOtherParty, spirit);
}

void CommonIconParam::ShowMagicStone()
{
    const auto& own = _setting.MagicStoneItemSetting;
    if (!own.MagicStone)
        return;
    HideTopLeftIcons();
    HideTopRightIcons();
    HideMiddleRightIcons();
    // The numbers are kept by stone id; a missing entry and a count of 0 both mean not equipped.
    const auto equipped = own.EquipNumDict.find(own.MagicStone->MagicStoneId);
    if (equipped != own.EquipNumDict.end() && equipped->second >= 1)
        ShowEquip("E");
    SetParamMagicStone(own.DispParam);
}

// ---- who uses it

void CommonIconParam::ShowUser(const GearPiece& piece, bool isDispOtherParty, const SpiritData* spirit)
{
    // The order is the priority: wall defence has rules of its own, then come event parties, the
    // style in the current party that wears the piece, its place as a protection spirit, and last
    // other parties. The first match returns, so later signs don't replace it.
    if (IsWallDefense())
        return ShowUserInWallDefense(piece, spirit);
    if (isDispOtherParty && ShowEvent(piece))
        return;
    if (const auto styleId = IsEquipParty(piece, _setting.CurrentParty))
        return SetCharaIcon(true, *styleId);
    if (IsEquipProtectionParty(spirit, _setting.CurrentParty))
        return SetProtectionIcon(true);
    const int32_t partyNo = FieldOf(_setting.CurrentParty, &PartyData::PartyNo);
    // Absent local parties mean that the saved ones are searched; otherwise those on the screen
    // count, with their unsaved changes.
    const bool isOther = _setting.LocalPartys.IsAbsent() ? IsEquipOtherParty(piece, partyNo)
                                                         : IsEquipOtherParty(piece, partyNo, _setting.LocalPartys);
    if (isDispOtherParty && isOther && !_setting.SpiritItemSetting.IsFooter)
        ShowEquip("E");
}

void CommonIconParam::ShowUserInWallDefense(const GearPiece& piece, const SpiritData* spirit)
{
    // The setting for other parties isn't consulted here: a user in one of the wall defence
    // parties is shown with a face.
    const Parties& local = _setting.LocalPartys;
    _equipStyleId =
        App::GetEquipStyleId(piece, local.IsAbsent() ? QueryContext::CurrentPlayer->WallDefensePartys() : local);
    // Style ids start at 1 here; anything lower means that no style wears the piece, and then
    // protection is tried.
    if (_equipStyleId >= 1)
        SetCharaIcon(true, _equipStyleId);
    else if (std::ranges::any_of(local, [spirit](const auto& party) { return IsEquipProtectionParty(spirit, party); }))
        SetProtectionIcon(true);
}

bool CommonIconParam::ShowEvent(const GearPiece& piece)
{
    // Without a time list no event is playable, so the answer is false and ShowUser goes on to the
    // other parties.
    const auto isPlayable = [this](MstEventTypeEnum type)
    { return _setting.EventTimeInfoList && _setting.EventTimeInfoList->GetPlayable(type); };
    using enum MstMessageTypeEnum;
    // A piece in several event parties gets one sign: wall defence goes before rescue, and rescue
    // before the season challenge. An event that isn't playable is passed over.
    if (isPlayable(MstEventTypeEnum::WallDefense) && IsEquipWallDefenseParty(piece))
        ShowEquip(Message::Get(EquipWallDefense));
    else if (isPlayable(MstEventTypeEnum::Rescue) && IsEquipRescueParty(piece))
        ShowEquip(Message::Get(RescueIconText));
    else if (isPlayable(MstEventTypeEnum::SeasonChallenge) && IsEquipSeasonChallengeParty(piece))
        ShowEquip(Message::Get(SeasonChallengeIconText));
    else
        return false;
    return true;
}

void CommonIconParam::ShowEquip(const Text& text)
{
    // Clears the corner as well, so this sign takes the place of a face or protection sign.
    SetEquipIcon(true);
    UIUtil::SetText(_equiptText, text);
}

void CommonIconParam::ShowStatus(const Text& text)
{
    // Doesn't clear the corner, unlike the signs for users. The camp sign and the badge can stay
    // on, and ShowTurns relies on that to fade status and camp.
    UIUtil::SetDisplay(_nullCanEdit, true);
    UIUtil::SetText(_canEditText, text);
}

void CommonIconParam::SetCharaIcon(bool enable, int64_t styleId)
{
    // The corner is cleared even when enable is false; _equipStyleId then keeps its last value.
    HideTopRightIcons();
    UIUtil::SetDisplay(_nullCharaIcon, enable);
    if (!enable)
        return;
    _equipStyleId = styleId;
    if (_characterIcon)
        _characterIcon->InitializeByStyleId(GetSceneObject(), styleId);
}

void CommonIconParam::SetEquipIcon(bool enable)
{
    HideTopRightIcons();
    UIUtil::SetDisplay(_nullEquip, enable);
}

void CommonIconParam::SetProtectionIcon(bool enable)
{
    HideTopRightIcons();
    UIUtil::SetDisplay(_nullProtection, enable);
}

void CommonIconParam::SetLockIcon(bool enable) { UIUtil::SetDisplay(_nullLockIcon, enable); }

// ---- what is special about it

void CommonIconParam::ShowBonus(bool isShown)
{
    UIUtil::SetDisplay(_nullEventBonus, isShown);
    // Past this line QuestInfo is read without a test, so callers may ask for a bonus just when
    // there is a quest.
    if (!isShown || !_nullEventBonus)
        return;
    const bool isSeasonChallenge = _setting.QuestInfo->EventType == MstEventTypeEnum::SeasonChallenge;
    // A reference to the member, so that the copy made below is kept and later calls reuse it
    // instead of making another.
    Handle<SceneObject>& icon = isSeasonChallenge ? _seasonChallengeBonusIcon : _eventBonusIcon;
    if (const auto& source = isSeasonChallenge ? _seasonChallengeBonusTemplate : _eventBonusTemplate; !icon && source)
        icon = Instantiate(source, _nullEventBonus);
    // Both are set, since a card may go from one kind of quest to the other and keep both copies.
    UIUtil::SetDisplay(_eventBonusIcon, !isSeasonChallenge);
    UIUtil::SetDisplay(_seasonChallengeBonusIcon, isSeasonChallenge);
}

// ---- turns

bool CommonIconParam::IsTopRightAnimation() const
{
    return UIUtil::IsDisplayHierarchy(_nullCamp) && UIUtil::IsDisplayHierarchy(_nullCanEdit);
}

bool CommonIconParam::IsMiddleRightAnimation() const
{
    return UIUtil::IsDisplayHierarchy(_nullLockIcon)
        && (UIUtil::IsDisplayHierarchy(_nullKeyChara) || UIUtil::IsDisplayHierarchy(_nullEventBonus));
}

void CommonIconParam::ShowTurns()
{
    // The two opacities add up to 1 when a place is shared: at an alpha of 0.25 the first sign has
    // 0.25 and the second 0.75. A sign that stands alone gets 1, so it doesn't stay half faded
    // from an earlier use.
    const auto share = [this](CanvasGroup* first, CanvasGroup* second, bool isShared)
    {
        if (first)
            first->Opacity = isShared ? _currentAnimationAlpha : 1;
        if (second)
            second->Opacity = isShared ? 1 - _currentAnimationAlpha : 1;
    };
    const auto isOn = [](const SceneObject* object) { return object && object->IsActive(); };
    share(_canEditCanvasGroup, _campCanvasGroup, isOn(_nullCanEdit) && isOn(_nullCamp));
    share(_bonusCanvasGroup, _lockCanvasGroup, isOn(_nullEventBonus) && isOn(_nullLockIcon));
}

void CommonIconParam::EachFrame()
{
    // Without a quest the alpha rests at DefaultAnimationAlpha.
    if (!_isSet || !_setting.QuestInfo || !_setting.IsEnableAnimation)
        return;
    const float seconds = Clock::DeltaTime();
    // Runs on below zero during a fade, which does no harm as the end of the fade sets it anew.
    _waitTime -= seconds;
    if (_waitTime > 0)
        return;
    // With a speed of 2 and a frame of 0.1 seconds the step is 0.2: from 0.9 the alpha reaches
    // 1.1, is cut to 1, waits and then goes back down.
    _currentAnimationAlpha += (_isForward ? 1 : -1) * seconds * _animationSpeed;
    if (_isForward ? _currentAnimationAlpha >= 1 : _currentAnimationAlpha <= 0)
    {
        _currentAnimationAlpha = _isForward ? 1 : 0;
        _waitTime = _animationWaitTime;
        _isForward = !_isForward;
    }
    // The alpha keeps moving while no place is shared; just the update of the signs is left out.
    if (IsAnimation())
        ShowTurns();
}

// ---- hiding

void CommonIconParam::AllHide()
{
    // For a place without a piece. The setting stays stored.
    HideTopLeftIcons();
    HideTopRightIcons();
    HideMiddleRightIcons();
    HideParam();
}

void CommonIconParam::HideTopLeftIcons()
{
    UIUtil::SetDisplay(_attributionIcon, false);
    UIUtil::SetDisplay(_weaponTypeIcon, false);
    UIUtil::SetDisplay(_gradeRoot, false);
}

void CommonIconParam::HideTopRightIcons()
{
    // The signs for users rely on this list to replace each other; one that is missing here would
    // stay on beside the next.
    for (SceneObject* icon : {_nullProtection, _nullCharaIcon, _nullEquip, _nullCanEdit, _nullCamp, _comBadge})
        UIUtil::SetDisplay(icon, false);
}

void CommonIconParam::HideMiddleRightIcons()
{
    // The bonus icons are children of _nullEventBonus, so they need no entry of their own.
    for (SceneObject* icon : {_nullKeyChara, _nullEventBonus, _nullLockIcon})
        UIUtil::SetDisplay(icon, false);
}

bool CommonIconParam::IsDispCharaIcon() const
{
    const auto isOn = [](const SceneObject* object) { return object && object->IsActive(); };
    // True for each of the three signs of use, not just for a face; the join status doesn't count.
    return isOn(_nullEquip) || isOn(_nullCharaIcon) || isOn(_nullProtection);
}

bool CommonIconParam::IsDispProtection() const { return _nullProtection && _nullProtection->IsActive(); }

} // namespace App
