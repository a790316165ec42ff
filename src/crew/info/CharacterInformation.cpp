/*
 * Shows one unit's header, picture and pages, and opens the screens where the player can improve
 * it. Initialize draws everything from a Setting; ChangeDispChara builds a new Setting for a
 * neighbour in the list and runs Initialize again. Screens opened from here can change the
 * player's data, so on return UpdateParam replaces the copies held in _setting and redraws.
 * _isChange gathers whether something changed and goes out through OnClose. ShowModel has to be
 * set before Initialize, which decides whether its button appears.
 */
#include "crew/info/CharacterInformation.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "crew/CrewHooks.hpp"
#include "crew/info/CharaInfoBondDialogContent.hpp"
#include "crew/MemberName.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/draw/Texture.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "hub/panel/AbilityPanels.hpp"
#include "hub/style/Styles.hpp"
#include "kit/rewards/ResultItemGet.hpp"
#include "net/api/ResCode.hpp"
#include "records/Lookups.hpp"
#include "records/master/battle.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/mission.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"
#include "sns/SnsManager.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharacterInformation)

namespace
{

bool HasBondRewards(const PlayerStyleData* style)
{
    const auto& master = Master();
    const auto chara = GetCharaId(GetStyleRecord(style), master);
    return chara && chara->BondRewardSet > 0;
}

// A playable style can go up by a break quest or by parts; one that hasn't joined counts when it
// is ready to join. A style that the user data lack gives false.
bool CanGainRarity(int64_t styleId)
{
    const auto style = GetStyleData(&Hub()->User(), styleId);
    if (!style)
        return false;
    if (IsPlayable(style))
        return CanUnlockRarityBreakQuest(style) || Hub<Styles>()->GetPartRarityBreakableCnt(styleId).first;
    return !IsJoined(style) && CanJoinOrder(style);
}

// A unit holds copies: the player's own people get new ones.
Ref<ClientPartyUnitData> Renew(const Ref<ClientPartyUnitData>& unit)
{
    // Other players' units and empty ones end up with id 0; where no style is found, the unit
    // comes back as it was.
    const int64_t styleId = unit && unit->IsOwner() ? FieldOf(unit->Style, &PlayerStyleData::StyleId) : 0;
    const auto style = GetStyleData(&Hub()->User(), styleId);
    if (!style)
        return unit;
    // Changes go into a clone, as others may hold the same unit. UpdateSkillData comes last, so
    // that it works from the new style and panels.
    const auto renewed = unit->Clone();
    renewed->Style = style;
    renewed->AbilityPanels = Hub<AbilityPanels>()->GetAbilityPanelList(styleId, true).GetPanelDatas();
    renewed->UpdateSkillData();
    return renewed;
}

} // namespace

void CharacterInformation::WhenCreated()
{
    OnTap(_buttonStory, {this, &CharacterInformation::ShowStoryList});
    OnTap(_buttonAbilityPanel, {this, &CharacterInformation::ShowAbilityPanels});
    OnTap(_buttonRarityBreak, {this, &CharacterInformation::ShowRarityBreak});
    OnTap(_buttonBondInfo, {this, &CharacterInformation::ShowBondRewards});
    OnTap(_button2DFull, {this, &CharacterInformation::ShowIllustration});
    OnTap(_button3D, {this, [this] { return ShowModel(StyleId()); }});
    UIUtil::AddListener(_buttonBack, {this, [this] { OnTapBack(); }});
    UIUtil::AddListener(_buttonNextChara, {this, [this] { ChangeDispChara(1); }});
    UIUtil::AddListener(_buttonBackChara, {this, [this] { ChangeDispChara(-1); }});
    for (size_t i = 0; i < _tabs.size(); ++i)
        UIUtil::AddListener(_tabs[i],
            {this, [this, i](bool isOn)
                {
                    if (isOn)
                        SetDisplay(DisplayMode(i));
                }});
    _gestures->OnSwipe.Add({this, &CharacterInformation::OnSwipe});
    // The style is asked for when sharing, not here, as ChangeDispChara can put another unit on
    // the page by then.
    SnsManager::ShareFrom(
        _captureButton, this, {this, [this] { return SnsContents::GetCharacterInfoImage(StyleId()); }});
    UIUtil::SetDisplay(_illustration, false);
}

void CharacterInformation::Initialize(Setting setting)
{
    _setting = std::move(setting);
    if (!_setting.Unit)
        _setting.Unit = MakeRef<ClientPartyUnitData>();
    // An entry without unit or style counts as -1, while StyleId() gives 0 for none, so the two
    // don't match by mistake.
    const auto shown = std::ranges::find(_setting.ChangeSettingList, StyleId(),
        [](const ChangeSetting& other) { return other.Unit && other.Unit->Style ? other.Unit->Style->StyleId : -1; });
    _currentChangeSettingIndex =
        shown == _setting.ChangeSettingList.end() ? -1 : int(shown - _setting.ChangeSettingList.begin());
    _canvas->Order = _setting.SortOrder;
    _illustration->Select(Unit().Style);

    ShowHeader();
    ShowPages();
    ShowButtons();
    _tabs[size_t(_setting.InitDisplayMode)]->SetIsOn(true);
    // Called outright as well, so that the right page shows even if the toggle was on already and
    // reports no change.
    SetDisplay(_setting.InitDisplayMode);
    Do({this, &CharacterInformation::ShowPicture});
}

// Takes over what changed in the user data and keeps the current page in view. Which buttons are
// shown was settled in Initialize and stays; badges are worked out anew.
void CharacterInformation::UpdateParam()
{
    if (!Unit().Style)
        return;
    // Has to be read before Renew puts a new style in place, or the comparison below would find no
    // difference.
    const int64_t imageId = Unit().Style->ImageId;
    _setting.Unit = Renew(_setting.Unit);
    if (Unit().Style->ImageId != imageId) // a page over this one may have saved another
        _illustration->Select(Unit().Style);
    for (ChangeSetting& other : _setting.ChangeSettingList)
        other.Unit = Renew(other.Unit);
    ShowHeader();
    ShowPages();
    UpdateBadges();
}

void CharacterInformation::ShowHeader()
{
    const auto& master = Master();
    const PlayerStyleData* style = Unit().Style;
    const auto record = GetStyleRecord(style);
    UIUtil::SetText(_characterName, Unit().Chara ? GetMemberName(Unit().Chara->CharaId, Unit().UserId) : "");
    UIUtil::SetText(_styleName, FieldOf(record, &MstPlayerStyleRecord::DisplayName));
    const std::string role = GetRoleDisplayName(record, master), english = GetRoleEnglishDisplayName(record, master);
    UIUtil::SetText(_roleName, role);
    UIUtil::SetText(_roleEnglishName, english == role ? "" : english);

    const auto attribution = GetMagicAttribution(record, master);
    _attribution->Initialize(FieldOf(attribution, &MstMagicAttributionRecord::Attribution), {}, true);
    const auto category = GetWeaponCategory(master, StyleId());
    _weaponType->Initialize(FieldOf(category, &MstWeaponCategoryRecord::Id));
    UIUtil::SetText(_weaponCategoryText, FieldOf(category, &MstWeaponCategoryRecord::DisplayName));

    _emblemIcon->Initialize(FieldOf(record, &MstPlayerStyleRecord::EmblemId));

    if (style)
        _rarityIconList->Initialize(style);
    constexpr int64_t LastInParts = 4; // the star after it is won bit by bit
    // The counter appears just for a style that stands at 4 now and can go beyond it. With
    // PartRarityBreakCnt 2 it reads (+2/n), n being PartsOfRarityBreak.
    const bool isInParts =
        style && GetMaxRarity(record, master) > LastInParts && GetStyleRarityId(StyleId()) == LastInParts;
    UIUtil::SetDisplay(_partRarityBreakText, isInParts);
    if (isInParts)
        UIUtil::SetText(_partRarityBreakText,
            "(+" + std::to_string(style->PartRarityBreakCnt) + "/" + std::to_string(PartsOfRarityBreak) + ")");
}

void CharacterInformation::ShowPages()
{
    const auto might = _setting.QuestInfo ? _setting.QuestInfo->CreateMightSetting() : std::nullopt;
    // Rests on the order of Mode: Edit, ExtraUnit and List come first, and a value put among them
    // would count as in a party.
    const bool isInParty = _setting.Mode <= Mode::List;
    _statusPage->Show(Unit(), might ? &*might : nullptr, isInParty);
    _skillPage->Show(Unit(), _setting.Mode == Mode::JoinOrder || _setting.Mode == Mode::Recollection);
    _profilePage->Show(GetStyleRecord(Unit().Style));
}

void CharacterInformation::ShowButtons()
{
    const PlayerStyleData* style = Unit().Style;
    const bool isOwner = Unit().IsOwner(), isEditable = isOwner && IsPartyEditable(style);
    // These first values hold for AbilityPanel and JoinOrder, which the switch leaves alone:
    // nothing to grow, and bond rewards for an editable style. Edit and List ask for ownership
    // alone, ExtraUnit lets guests grow too, and Other and Recollection hide the bond button.
    bool canGrow = false, hasBonds = isEditable && HasBondRewards(style);
    switch (_setting.Mode)
    {
    case Mode::Edit:
    case Mode::List:
        canGrow = isOwner;
        hasBonds = isOwner && HasBondRewards(style);
        break;
    case Mode::ExtraUnit: canGrow = isEditable || (isOwner && IsGuest(style)); break;
    case Mode::AbilityPanel:
    case Mode::JoinOrder: break;
    case Mode::Other:
    case Mode::Recollection: hasBonds = false; break;
    }
    for (AppButton* button : std::initializer_list<AppButton*>{_buttonStory, _buttonAbilityPanel, _buttonRarityBreak})
        UIUtil::SetDisplay(button, canGrow);
    UIUtil::SetButtonInteractable(_buttonAbilityPanel, IsPlayable(style));
    UIUtil::SetDisplay(_buttonBondInfo, hasBonds);
    const bool isKept = _setting.Mode == Mode::Recollection;
    // Recollection offers the illustration even for a unit that isn't the player's, but no
    // capture.
    UIUtil::SetDisplay(_button2DFull, isKept || (isEditable && _setting.Mode != Mode::Other));
    UIUtil::SetDisplay(_button3D, bool(ShowModel));
    UIUtil::SetDisplay(_captureButton, isEditable && !isKept);
    const bool hasOthers = _setting.ChangeSettingList.size() > 1;
    UIUtil::SetDisplay(_buttonNextChara, hasOthers);
    UIUtil::SetDisplay(_buttonBackChara, hasOthers);
}

void CharacterInformation::SetDisplay(DisplayMode page)
{
    _currentDisplayMode = page;
    UIUtil::SetDisplay(_statusPage, page == DisplayMode::Status);
    UIUtil::SetDisplay(_skillPage, page == DisplayMode::Skill);
    UIUtil::SetDisplay(_profilePage, page == DisplayMode::Profile);
    UpdateBadges();
}

void CharacterInformation::UpdateBadges()
{
    // A badge needs its button to be shown and enabled, so ShowButtons has to run before;
    // Initialize keeps that order by calling SetDisplay after it.
    const auto show = [](SceneObject* badge, AppButton* button, bool isShown)
    { UIUtil::SetDisplay(badge, isShown && button->GetSceneObject()->IsActive() && button->IsEnable()); };
    show(_bondInfoBadge, _buttonBondInfo, Hub<Bonds>()->IsExistBondReward(Unit().Style));
    show(_abilityPanelBadge, _buttonAbilityPanel, Hub<AbilityPanels>()->IsUpgradablePanel(StyleId()));
    show(_rarityBreakBadge, _buttonRarityBreak, CanGainRarity(StyleId()));
}

// ---- other people

void CharacterInformation::OnSwipe(const Swipe& swipe)
{
    constexpr float LeastLength = 200;
    const bool isHere = bool(swipe.Over); // none: on a window that it has closed
    // Swipes count in PartyEditMode::Edit alone, while the two arrow buttons go straight to
    // ChangeDispChara and work in other modes too. A length of exactly 200 is enough.
    if (!isHere || !IsIdle() || _setting.PartyEditMode != PartyEditMode::Edit || _setting.ChangeSettingList.size() < 2
        || swipe.Length < LeastLength)
        return;
    AudioManager::PlaySe(SeMap::SystemType::Slide);
    if (swipe.Direction == Swipe::Way::Right)
        ChangeDispChara(-1);
    else if (swipe.Direction == Swipe::Way::Left)
        ChangeDispChara(1);
}

void CharacterInformation::ChangeDispChara(int step)
{
    const int count = int(_setting.ChangeSettingList.size());
    if (!IsIdle() || count < 2)
        return;
    // Wraps round at both ends: of 3, index 2 and step 1 give 3 % 3 = 0, while index 0 and step -1
    // give the last, 2. Somebody beside the list has -1, so a step forward leads to the first and
    // a step back to the last.
    const int next = _currentChangeSettingIndex + step;
    const auto& other = _setting.ChangeSettingList[size_t(next < 0 ? count - 1 : next % count)];
    // A copy, since other refers into the list of _setting, which Initialize overwrites; what is
    // needed from it is read before.
    Setting setting = _setting;
    const auto protection = Unit().ProtectionMainSpirit;
    // Cloned because the next line writes to it: the list entry keeps its own spirit, while the
    // page carries on that of the unit shown before.
    setting.Unit = other.Unit->Clone();
    setting.Unit->ProtectionMainSpirit = protection;
    // In a dungeon the entry's own mode gives way to Other, which hides the growth, bond and
    // illustration buttons.
    setting.Mode = _setting.PartyEditMode == PartyEditMode::Dungeon ? Mode::Other : other.Mode;
    setting.InitDisplayMode = _currentDisplayMode;
    Initialize(std::move(setting));
}

// ---- what takes a while

Routine CharacterInformation::ShowPicture()
{
    return _picture->Show(_setting.Unit, _setting.PartyEditMode == PartyEditMode::Dungeon);
}

Routine CharacterInformation::ShowIllustration()
{
    const int64_t imageId = Unit().Style->ImageId;
    co_yield _illustration->Show(Unit().Style);
    if (_setting.Mode == Mode::Recollection)
        co_return;
    UpdateParam();
    // UpdateParam has renewed the unit by now, so this finds out whether another picture was
    // saved; the "or" keeps an earlier change.
    _isChange = _isChange || Unit().Style->ImageId != imageId;
}

Routine CharacterInformation::ShowBondRewards()
{
    const int64_t charaId = Unit().Chara ? Unit().Chara->CharaId : 0;
    if (co_await DialogManager::Ask(CharaInfoBondDialogContent::MakeSetting(charaId)) != Dialog::ButtonType::Yes)
        co_return;
    const auto answer = co_await Hub<Bonds>()->SendCharaBondReward(charaId);
    if (!IsSuccess(answer))
    {
        co_yield DialogManager::TellFailure(answer);
        co_return;
    }
    const auto items = answer->GetItemList;
    // An empty answer ends here, without voice, window or report of a change.
    if (items.empty())
        co_return;
    AudioManager::PlayVoice(charaId, VoiceMap::BundleCharaCue::BondsUp);
    co_yield ResultItemGet::Tell(
        ResultItemGet::GetPriorityList(items, false), Message::Get(MstMessageTypeEnum::ReceiveReward), _canvas);
    _isChange = true;
    UpdateParam();
}

Routine CharacterInformation::ShowStoryList()
{
    return ShowSubScreen({this, [this] { return CrewHooks::ShowStoryList(Unit().Chara ? Unit().Chara->CharaId : 0); }});
}
Routine CharacterInformation::ShowAbilityPanels()
{
    // A locked function tells its message and returns an empty routine, so this page stays in
    // front.
    if (const auto lock = Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::GoAbilityPanelEditBySpecifyStyle))
    {
        SimpleInformation::Tell(lock.Message);
        return {};
    }
    return ShowSubScreen({this, [this] { return CrewHooks::ShowAbilityPanels(StyleId()); }});
}
Routine CharacterInformation::ShowRarityBreak()
{
    return ShowSubScreen({this, [this] { return CrewHooks::ShowRarityBreak(StyleId()); }});
}

// Runs another screen in place of this one. The callback is taken by value, as the coroutine has
// to keep it beyond the caller's return. The canvas is off until the screen ends; afterwards a
// change is reported in any case, because the screen gives no result to judge by.
Routine CharacterInformation::ShowSubScreen(Callback<Routine()> screen)
{
    if (PrepareSubScreen && !co_await PrepareSubScreen())
        co_return;
    _canvas->SetEnabled(false);
    AudioManager::SaveBundleBgmPlayInfo();
    co_yield screen();
    AudioManager::PlayBundleBgmBySaveInfo(BgmMap::BundleCue::Bgm_Home);
    _canvas->SetEnabled(true);
    _isChange = true;
    UpdateParam();
}

void CharacterInformation::OnTapBack()
{
    // IsIdle is also false while a skill's details are open, so a tap then doesn't close the page
    // beneath them.
    if (IsIdle())
        OnClose(_isChange);
}

void CharacterInformation::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _characterName, _styleName, _roleName, _roleEnglishName, _weaponCategoryText,
        _attribution, _weaponType, _emblemIcon, _rarityIconList, _partRarityBreakText, _picture, _illustration));
    fields.Bind(NAMED(_tabs, _statusPage, _skillPage, _profilePage, _buttonBack, _buttonStory, _buttonAbilityPanel,
        _buttonRarityBreak, _buttonBondInfo, _button2DFull, _button3D, _buttonNextChara, _buttonBackChara,
        _bondInfoBadge, _abilityPanelBadge, _rarityBreakBadge, _gestures, _captureButton));
}

} // namespace App
