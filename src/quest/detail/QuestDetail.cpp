/*
 * Shows one quest before it is played: its goal, cost, stars, party, enemies and rewards.
 * Initialize takes a setting, derives from it the goal, the town and the guest, and then fills the
 * page section by section. A turn to a neighbour is left to a callback in that setting. A change
 * of party runs only ShowWay again, and a change of stamina only UpdateApInfo. The windows that
 * open over the page are routines that wait until they are closed, and while one of them runs the
 * page isn't idle.
 */
#include "quest/detail/QuestDetail.hpp"

#include "core/Message.hpp"
#include "data/queries/dungeon/DropSearch.hpp"
#include "data/queries/dungeon/MstDungeonRecordExtensions.hpp"
#include "data/queries/event/MstEscapeRecordExtensions.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/quest/MstQuestRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/common/MstRewardRecordExtensions.hpp"
#include "data/rules/dungeon/DungeonRewards.hpp"
#include "data/rules/event/ContributionRanks.hpp"
#include "data/rules/player/StaminaOfPlayer.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/OpenWindow.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "hub/event/EscapeEvents.hpp"
#include "hub/event/RescueEvents.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/map/StoryMaps.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/quest/QuestEntry.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "menus/OptionMenuDialogContent.hpp"
#include "party/PartyEdit.hpp"
#include "records/master/drama.hpp"
#include "records/master/dungeon.hpp"
#include "records/master/escape.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player.hpp"
#include "records/master/quest.hpp"
#include "records/master/wall_defense.hpp"
#include "records/master/weapon.hpp"
#include "records/user/item.hpp"
#include "records/user/progress.hpp"
#include "shop/ShopManager.hpp"
#include "sns/SnsManager.hpp"

namespace App
{

HOVRA_COMPONENT(QuestDetail)

namespace
{

// The skip ticket button asks for exactly this number from GetStars.
constexpr int64_t AllStars = 3;

// A reward for which CreateItemModel gives nothing is left out, so the list may be shorter than
// the rewards; their order is kept.
List<Ref<ItemModel>> ToItems(const List<Ref<const MstRewardRecord>>& rewards)
{
    List<Ref<ItemModel>> items;
    for (const auto& reward : rewards)
        if (const auto item = CreateItemModel(reward))
            items.push_back(item);
    return items;
}

} // namespace

void QuestDetail::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_questTitleText, _headerText, _recommendMightText, _recommendLevelText, _useNumText, _afterApText,
        _afterApNoChangeText, _toQuestText, _haveSkipTicketText, _weaponDismantleText, _weaponDismantleWorldLayerText,
        _missionIconList, _magicAttributionIcon, _weaponTypeIcon1, _weaponTypeIcon2, _emptyAttribution, _noEnemyInfo,
        _arrow, _playableApRoot));
    fields.Bind(NAMED(_rewardButton, _toQuestButton, _skipTicketButton, _touchBlock, _leftArrowButton,
        _rightArrowButton, _backButton, _weaponDismantleButton, _enemyInfoButton, _questDetailParty,
        _questDetailEnemyInfo, _questDetailMainStory, _questDetailEscape, _questDetailWallDefense,
        _contributionRankBonusSkip, _contributionRankBonusToQuest, _comApInfo, _captureButton, _enough, _tooFew));
    fields.Bind(NAMED(_eventApInfo, _costIcon, _ownPage, _townImage));
}

// Wires everything once. The handlers read _setting when they are tapped and not now, so
// Initialize can put in another quest without wiring them again.
void QuestDetail::WhenCreated()
{
    OnTap(_toQuestButton, {this, &QuestDetail::TapToQuest});
    OnTap(_skipTicketButton, {this, &QuestDetail::TapSkipTicket});
    OnTap(_rewardButton, {this, &QuestDetail::ShowRewards});
    OnTap(_weaponDismantleButton, {this, &QuestDetail::ShowDismantleOption});
    OnTap(_enemyInfoButton, {this, [this] { return QuestDetailEnemyInfoDialogContent::Show(_enemies); }});
    UIUtil::AddListener(_backButton, {this, &QuestDetail::OnTapBack});
    UIUtil::AddListener(_touchBlock, {this, &QuestDetail::OnTapBack});
    UIUtil::AddListener(_leftArrowButton, {this, [this] { TurnTo(_setting.OnTapLeft); }});
    UIUtil::AddListener(_rightArrowButton, {this, [this] { TurnTo(_setting.OnTapRight); }});
    SnsManager::ShareFrom(_captureButton, this,
        {this,
            [this]
            {
                return SnsContents::GetPartyEditQuestReadyImage(
                    *SnsContents::CreateQuestData(CreateQuestInfo()), _questDetailParty->GetParty()->GetCharaIds());
            }},
        {this, [this] { return IsIdle(); }});
    _comApInfo->OnTapChargeButton = {this, [this] { Do(&ShopManager::ShowMainApRecoverDialog); }};
    _comApInfo->Initialize();

    _questDetailParty->IsHostReady = {this, &QuestDetail::IsReady};
    _questDetailParty->OpenPartyEdit = {this, [this] { Do({this, &QuestDetail::EditParty}); }};
    _questDetailParty->OpenCharaInfo = {this, [this](int64_t styleId, bool isExtra)
        { Do({this, [this, styleId, isExtra] { return ShowCharacter(styleId, isExtra); }}); }};
    // The known characters, the main story part and the escape part depend on the party, so they
    // are filled again for the new one.
    _questDetailParty->ChangeParty = {this, [this](int32_t) { ShowWay(); }};
    const auto swipeTo = [this](const Callback<void()>& neighbour)
    {
        if (neighbour)
            AppButton::PlaySe(SeMap::SystemType::Slide);
        TurnTo(neighbour);
    };
    // A swipe to the right drags in the page on the left, hence the crossed names here and in the
    // next line.
    _questDetailParty->OnSwipeRight = {this, [=, this] { swipeTo(_setting.OnTapLeft); }};
    _questDetailParty->OnSwipeLeft = {this, [=, this] { swipeTo(_setting.OnTapRight); }};
}

void QuestDetail::EachFrame()
{
    Screen::EachFrame();
    _comApInfo->UpdateAp();
    // Compares with the value last shown, so the labels are rebuilt only when the stamina has
    // changed. UpdateApInfo stores the new value, which ends the difference. While _isSkipping is
    // set, the old numbers stay.
    if (!_isSkipping && GetCurrentStamina(GetStaminaType()) != _currentAp)
        UpdateApInfo();
}

// Tells quests with a fight, a dungeon or a battle, from the others. ShowStars counts only places
// with such a quest as neighbours.
bool QuestDetail::IsFought(const MstQuestRecord* quest)
{
    const auto type = GetQuestType(quest, Master());
    return type == MstQuestElementTypeEnum::Dungeon || type == MstQuestElementTypeEnum::Battle;
}

// A quest in main mode counts only together with its place, because ShowStars reads the map from
// it. With neither such a quest nor valid event info it returns before it touches a field, so the
// former page stays as it was.
void QuestDetail::Initialize(Setting setting)
{
    const bool isQuest = setting.QuestRecord && (setting.DetailMode != Mode::Main || setting.PlaceRecord);
    if (!isQuest && !setting.EventInfo.IsValid())
        return;
    _setting = std::move(setting);
    _isSkipping = false;
    // CreateQuestInfo reads _setting, so the goal can only be made after the move above. The Show
    // methods below rely in turn on the goal, the town, _isPlayableQuest and the guest, and all
    // four have to be set before the first of them.
    _goal = QuestDetailGoal::Of(CreateQuestInfo());
    _worldLayer = GetWorldLayerRecord(_setting.QuestRecord, Master());
    _isPlayableQuest = !IsMain() || Hub<StoryMaps>()->IsPlayable(_setting.QuestRecord->Id);
    _guestUnitData = CreateGuest();
    GetSceneObject()->SetActive(true);
    ShowQuest();
    ShowRecommendation();
    ShowStars();
    ShowSkipTicket();
    ShowParty();
    // Has to come after ShowParty, since it asks _questDetailParty for the party that was set up
    // there.
    ShowWay();
    ShowDismantle();
    UpdateApInfo();
    // A reward window that stands over the page is filled again for the quest just turned to. This
    // comes after ShowStars, because CreateRewardSetting reads from _arrow whether there are
    // neighbours.
    if (_questDetailReward)
        _questDetailReward->Initialize(CreateRewardSetting());
}

// ---- what is shown

void QuestDetail::ShowQuest()
{
    using enum MstMessageTypeEnum;
    const auto play = IsEvent(MstEventTypeEnum::WallDefense) ? WdBattleReady : Play;
    for (const auto& part : _ownPage)
        UIUtil::SetDisplay(part, !IsToldBelow());
    UIUtil::SetText(_headerText, _setting.HeaderName);
    UIUtil::SetText(_questTitleText, _goal.Title);
    // Hidden first: for a quest without a town nothing below touches the image, and the former
    // quest's town would stay.
    UIUtil::SetDisplay(_townImage, false);
    if (_worldLayer)
        SpriteManager::SetScenarioCategoryBannerImage(_townImage, _worldLayer->Id, _townLoad);
    UIUtil::SetText(_toQuestText, Message::Get(_isPlayableQuest ? play : NotPlayable));

    // Just one of the two stamina displays is visible: the common one for quests, the other for
    // events, whose stamina may be of another type.
    UIUtil::SetDisplay(_comApInfo, !IsEvent());
    UIUtil::SetDisplay(_eventApInfo, IsEvent());
    _costIcon->Initialize(GetStaminaType());
    if (IsEvent())
        _eventApInfo->Setup({.EventType = _setting.EventInfo.EventType,
            .OnClickRecoverCallback = {
                this, [this] { Do({this, [this] { return ShopManager::ShowApRecoverDialog(GetStaminaType()); }}); }}});
}

void QuestDetail::ShowRecommendation()
{
    UIUtil::SetText(_recommendMightText, std::to_string(_goal.RecommendMight));
    // A level below 1 means that there is none to show: 0 gives "(Lv.--)", 12 gives "(Lv.12)".
    UIUtil::SetText(
        _recommendLevelText, "(Lv." + (_goal.RecommendLevel < 1 ? "--" : std::to_string(_goal.RecommendLevel)) + ")");

    const auto [magic, blows] = CreateQuestInfo().GetRecommendAttributions();
    // Only the first blow is used. With none, the loop below matches no category, even one whose
    // own main attribution is None.
    const auto blow = blows.empty() ? MstAttributionEnum::None : blows.front();
    std::vector<int64_t> weapons;
    for (const MstWeaponCategoryRecord& category : Master().Get<MstWeaponCategoryRecord>())
        if (category.Id >= 1 && blow != MstAttributionEnum::None && category.MainAttribution == blow)
            weapons.push_back(category.Id);
    UIUtil::SetDisplay(_emptyAttribution, magic == MstAttributionEnum::None && weapons.empty());
    UIUtil::SetDisplay(_magicAttributionIcon, magic != MstAttributionEnum::None);
    _magicAttributionIcon->Initialize(magic, StatusType::Up01);
    // Two icons are all there is. If three categories match, the first two in the order of the
    // table are shown; if one matches, the second icon is hidden.
    const std::array icons{_weaponTypeIcon1, _weaponTypeIcon2};
    for (size_t i = 0; i < icons.size(); ++i)
    {
        UIUtil::SetDisplay(icons[i], i < weapons.size());
        if (i < weapons.size())
            icons[i]->Initialize(weapons[i], StatusType::Up01);
    }
}

// For these two events ShowQuest hides the parts in _ownPage.
bool QuestDetail::IsToldBelow() const
{
    return IsEvent(MstEventTypeEnum::WallDefense) || IsEvent(MstEventTypeEnum::SeasonChallenge);
}

// The one source of the star count: the icons, the skip ticket and the reward window all ask here,
// so they can't disagree.
int64_t QuestDetail::GetStars() const
{
    const auto played = _goal.Dungeon ? GetDungeonData(&Hub()->User(), _goal.Dungeon->Id) : nullptr;
    return FieldOf(played, &DungeonData::StarMissionResult);
}

void QuestDetail::ShowStars()
{
    if (!IsMain())
    {
        UIUtil::SetDisplay(_missionIconList, false);
        // Outside the story map the left neighbour alone decides about the arrows, so a caller
        // with neighbours has to set OnTapLeft for them to show.
        UIUtil::SetDisplay(_arrow, bool(_setting.OnTapLeft));
        return;
    }
    const int64_t stars = GetStars();
    UIUtil::SetDisplay(
        _missionIconList, stars > 0 && _isPlayableQuest && Hub<QuestEntry>()->IsAchieveQuest(_setting.QuestRecord->Id));
    _missionIconList->Initialize(stars);

    const auto& place = _setting.PlaceRecord;
    int places = 0;
    // Counts the open places on the same map and difficulty that have a fought quest and aren't
    // tapable by default. Each adds 0 or 1. The check of row stands before its uses, as a place of
    // the player may have no row in the master data.
    for (const auto& open : Hub()->User().MapPlaces)
    {
        const auto row = Master().Get<MstMapPlaceRecord>().Get(open->PlaceId);
        places += open->MapId == place->MapId && open->Difficulty == _setting.QuestRecord->QuestDifficultyType && row
            && row->DefaultTapableFlag == 0 && IsFought(GetPlaceQuest(row, Master(), open->Difficulty));
    }
    // The place shown is normally among those counted, so a count of 1 leaves nowhere to turn and
    // the arrows need at least 2.
    UIUtil::SetDisplay(_arrow, places > 1 && place->DefaultTapableFlag != 1);
}

void QuestDetail::ShowSkipTicket()
{
    const auto tickets =
        FieldOf(Hub<Belongings>()->GetBasicItem(MstBasicItemIdEnum::SkipTicket), &BasicItemData::ItemCount);
    // IsMain stands first because an event may come without a QuestRecord, which the later
    // conditions read.
    UIUtil::SetDisplay(_skipTicketButton,
        IsMain() && GetStars() == AllStars && _setting.QuestRecord->UseableSkipTicket
            && Hub<QuestEntry>()->IsAchieveQuest(_setting.QuestRecord->Id));
    // Lack of tickets disables the button but doesn't hide it: a quest with all its stars and 0
    // tickets shows a button that can't be tapped, with "0" as the number held.
    UIUtil::SetButtonInteractable(_skipTicketButton, _isPlayableQuest && tickets > 0 && _setting.OnSkipQuest);
    UIUtil::SetText(_haveSkipTicketText, std::to_string(tickets));
}

// Wraps a plain quest as a Normal event, so that the goal, the party, the enemies and the editor
// take one type for both kinds.
PartyEditQuestInfo QuestDetail::CreateQuestInfo() const
{
    return IsEvent() ? _setting.EventInfo
                     : PartyEditQuestInfo{.EventType = MstEventTypeEnum::Normal, .QuestRecord = _setting.QuestRecord};
}

// A rescue brings its own party. Other events and main quests take the id 0 without a look at the
// quest, and an id below 1 gives null, so only the remaining quests can have a fixed party from
// their record.
Ref<ClientPartyData> QuestDetail::CreateFixedParty() const
{
    if (IsEvent(MstEventTypeEnum::Rescue))
        return Hub<RescueEvents>()->CreateChallengeParty();
    const int64_t id = IsEvent() || IsMain() ? 0 : _setting.QuestRecord->FixedPartyId;
    return id > 0 ? Hub<ClientParties>()->CreateFixedClientPartyData(id) : nullptr;
}

// A rescue lends a unit, and a main quest may name a guest; for anything else the result is null.
// Initialize keeps it in _guestUnitData, from where the party, the main story part and the
// character window take the same unit.
Ref<ClientPartyUnitData> QuestDetail::CreateGuest() const
{
    if (IsEvent(MstEventTypeEnum::Rescue))
        return Hub<RescueEvents>()->CreateRentalUnit();
    const auto guest = IsMain() ? GetQuestGuest(_setting.QuestRecord) : nullptr;
    return guest
        ? Hub<ClientParties>()
              ->CreateNpcClientPartyUnitData(guest->Id, _setting.QuestRecord, Hub<PartyStore>()->GetSpiritProtection())
              .Unit
        : nullptr;
}

void QuestDetail::ShowParty()
{
    _questDetailParty->Initialize({.QuestInfo = CreateQuestInfo(),
        .FixedPartyData = CreateFixedParty(),
        .ExtraUnit = _guestUnitData,
        .RestrictCamp = IsMain() && IsRestrictCamp(_goal.Dungeon)});
}

// Fills all that depends on the party or the enemies. It runs from Initialize, after each change
// of party and after the editor, so it has to set both the shown and the hidden state of each
// part.
void QuestDetail::ShowWay()
{
    _enemies.clear();
    // A quest that is neither event nor main keeps the empty list, which hides the button and the
    // panel and shows _noEnemyInfo.
    if (IsEvent() || IsMain())
        _enemies = GetEnemyInfoData(
            _goal.Dungeon, _goal.RecommendLevel, CreateQuestInfo().GetWeaponPlaceBonusSetId(), Master());
    UIUtil::SetDisplay(_enemyInfoButton, !_enemies.empty());
    // An escape shows its own part further down, so it goes without this panel but keeps the
    // button to the enemy dialog.
    UIUtil::SetDisplay(_questDetailEnemyInfo, !_enemies.empty() && !IsEvent(MstEventTypeEnum::Escape));
    _questDetailEnemyInfo->Initialize(_enemies);
    UIUtil::SetDisplay(_noEnemyInfo, _enemies.empty());
    UIUtil::SetDisplay(_questDetailMainStory, IsMain() && _goal.Dungeon);
    // Also called while the part is hidden; outside main mode it gets null for the dungeon.
    _questDetailMainStory->Initialize(
        IsMain() ? _goal.Dungeon.get() : nullptr, _questDetailParty->GetParty(), _guestUnitData, WorldLayerId());
    UIUtil::SetDisplay(_questDetailEscape, IsEvent(MstEventTypeEnum::Escape));
    if (IsEvent(MstEventTypeEnum::Escape))
        _questDetailEscape->Initialize(_setting.EventInfo.EscapeRecord->Id,
            _setting.EventInfo.EscapeDungeonSetRecord->DungeonId, _questDetailParty->GetDirtyPartyNo());
    UIUtil::SetDisplay(_questDetailWallDefense, IsEvent(MstEventTypeEnum::WallDefense));
    if (IsEvent(MstEventTypeEnum::WallDefense))
        _questDetailWallDefense->Initialize(_setting.EventInfo.WallDefenseRecord->Id);
    ShowContributionBonus();
}

// Somebody who knows the town finds better Salvage there.
void QuestDetail::ShowContributionBonus()
{
    // Made once and kept: as soon as there is a bonus, later quests and parties use the same one.
    if (const auto event = GetCurrentContributionEventRecord(); event && !_contributionBonus)
        _contributionBonus = Hub<ContributionEvents>()->CreateContributionBonus(event->Id);
    const auto party = _questDetailParty->GetParty();
    // One key character of the town is enough, and more of them change nothing. Without a party or
    // a town it stays false and both signs are hidden.
    bool isKnown = false;
    if (IsMain() && party && _worldLayer)
        for (const auto& unit : party->ValidUnits())
            isKnown |= IsWorldLayerKeyCharacter(Master(), _worldLayer->Id, unit->Chara->CharaId);
    for (const auto& sign : {_contributionRankBonusSkip, _contributionRankBonusToQuest})
    {
        UIUtil::SetDisplay(sign, isKnown && _contributionBonus);
        if (isKnown && _contributionBonus)
            sign->Initialize(CommonContributionRankBonus::BonusInfoType::WeaponDropRateUp);
    }
}

// Also runs when the option dialog completes, so the text follows the rarity that was chosen
// there. A rarity below 1 stands for no dismantling and gets a message of its own.
void QuestDetail::ShowDismantle()
{
    const auto layer = IsMain() ? GetWorldLayerData(&Hub()->User(), WorldLayerId()) : nullptr;
    const int64_t rarity = FieldOf(layer, &WorldLayerData::AutoDismantleWeaponRarityId);
    UIUtil::SetDisplay(_weaponDismantleButton, IsMain() && _worldLayer);
    UIUtil::SetText(_weaponDismantleWorldLayerText, FieldOf(_worldLayer, &MstWorldLayerRecord::LayerName));
    UIUtil::SetText(_weaponDismantleText,
        rarity < 1 ? Message::Get(MstMessageTypeEnum::MsgNoDismantle)
                   : Message::Get(MstMessageTypeEnum::MsgRarityDismantle, {rarity}));
}

void QuestDetail::UpdateApInfo()
{
    // This is the value that EachFrame compares with, so it has to be stored at each update;
    // otherwise the labels would be rebuilt every frame.
    _currentAp = GetCurrentStamina(GetStaminaType());
    // With 30 left and a cost of 10 this is "20". With 5 left it is "-5", shown in the colour
    // _tooFew. At a cost of 0 the second label shows the number unchanged, without that colour.
    const std::string after = std::to_string(_currentAp - _goal.UseStamina);
    UIUtil::SetDisplay(_playableApRoot, _isPlayableQuest && !IsEvent(MstEventTypeEnum::WallDefense));
    UIUtil::SetText(_useNumText, std::to_string(_goal.UseStamina));
    UIUtil::SetText(_afterApText, after);
    UIUtil::SetText(_afterApNoChangeText, after);
    UIUtil::SetDisplay(_afterApText, _goal.UseStamina > 0);
    UIUtil::SetDisplay(_afterApNoChangeText, _goal.UseStamina <= 0);
    UIUtil::SetColor(_afterApText, _currentAp < _goal.UseStamina ? _tooFew : _enough);
}

// The same setting serves for opening the reward window and for filling it again after a turn. An
// event without a quest takes AchievedFirstClear from the caller, since there is no quest id to
// look up.
QuestDetailReward::Setting QuestDetail::CreateRewardSetting() const
{
    const auto& quest = _setting.QuestRecord;
    QuestDetailReward::Setting setting{.TitleName = _goal.Title,
        .QuestRecord = quest,
        .FirstClearReward = ToItems(_goal.FirstClearRewards),
        .AchievedFirstClear = quest ? Hub<QuestEntry>()->IsAchieveQuest(quest->Id) : _setting.AchievedFirstClear,
        .DispArrow = _arrow->IsActive()};
    if (IsEvent(MstEventTypeEnum::Escape))
        AddGrades(setting);
    // What follows is for main quests only, which have a QuestRecord: quest->Id is read below
    // without a check.
    if (!IsMain())
        return setting;
    setting.IsStarMission = _goal.Dungeon && _goal.Dungeon->StarMissionRewardSetId > 0;
    setting.WorldLayerId = WorldLayerId();
    setting.AchievedStarMission = int32_t(GetStars());
    setting.AllAchieveReward = ToItems(GetStarMissionRewards(_goal.Dungeon, Master(), MstDungeonStarEnum::Star3));
    setting.DropItem = ToItems(DropSearch::GetDropReward(quest->Id).RewardRecords);
    return setting;
}

// Both event rows are needed. If one is missing, the setting keeps its defaults and has no grades.
void QuestDetail::AddGrades(QuestDetailReward::Setting& setting) const
{
    const auto& event = _setting.EventInfo.EscapeRecord;
    const auto& cave = _setting.EventInfo.EscapeDungeonSetRecord;
    if (!event || !cave)
        return;
    using enum MstEscapeClearRankTypeEnum;
    // The order here is the order of the list, from B up to S3; each entry carries the rewards of
    // its rank and the time to beat for it.
    for (const auto rank : {Brank, Arank, Srank, S1rank, S2rank, S3rank})
        setting.EscapeReward.push_back(
            {rank, ToItems(GetRankRewardList(event, Master(), cave->DungeonId, rank)), GetTargetTime(cave, rank)});
    setting.EscapeClearRank = MstEscapeClearRankTypeEnum(
        FieldOf(Hub<EscapeEvents>()->GetEscapeData(event->Id, cave->DungeonId), &EscapeData::ClearRank));
}

// ---- away, and to the neighbours

void QuestDetail::OnTapBack()
{
    // The back button and the area around the page both lead here. While a window or another
    // routine runs, a tap does nothing, so the page can't close beneath it.
    if (!IsIdle())
        return;
    // The party that was paged to is saved before the page closes, and the caller hears of it
    // last, when both are done.
    _questDetailParty->SaveCurrentPartyNo();
    if (!IsEvent(MstEventTypeEnum::SeasonChallenge)) // whose screen always has it
        Close();
    _setting.OnTapBack();
}

void QuestDetail::TurnTo(const Callback<void()>& neighbour)
{
    // ShowRewards is still waiting while its window stands, so the page isn't idle then. The
    // second condition lets the arrows of that window turn the page all the same.
    if (IsIdle() || _questDetailReward)
    {
        const Callback<void()> turn = neighbour; // it replaces the setting that it stands in
        turn();
    }
}

// ---- windows over it

Routine QuestDetail::EditParty()
{
    _isEditingParty = true;
    // Saved before the editor opens, so that the party number chosen on this page isn't lost on
    // the way there.
    _questDetailParty->SaveCurrentPartyNo();
    const bool isSeason = IsEvent(MstEventTypeEnum::SeasonChallenge);
    const char* editor = IsEvent(MstEventTypeEnum::WallDefense) ? "party/PartyEditWallDefense"
        : isSeason                                              ? "party/PartyFiveEdit"
                                                                : "party/PartyEdit";
    // Paired with OnClosePartyEdit at the end, which comes only when the page shows the edited
    // party again.
    _setting.OnOpenPartyEdit();
    // Only a main quest hands its guest to the editor; the unit lent for a rescue isn't passed on
    // as ExtraUnit.
    co_yield PartyEdit::Show({.Mode = isSeason ? PartyEditMode::EditFiveMain : PartyEditMode::Edit,
                                 .ExtraUnit = IsMain() ? _guestUnitData : nullptr,
                                 .QuestInfo = MakeRef<PartyEditQuestInfo>(CreateQuestInfo())},
        _setting.Root, editor);
    // Before ShowWay, which reads the party from here and would otherwise work with the one from
    // before the edit.
    _questDetailParty->ReInitialize();
    ShowWay();
    _isEditingParty = false;
    _setting.OnClosePartyEdit();
}

// For the guest the styleId isn't looked at. Any other unit is searched for in the current party,
// and without a match no window opens.
Routine QuestDetail::ShowCharacter(int64_t styleId, bool isExtra)
{
    const auto party = _questDetailParty->GetParty();
    Ref<ClientPartyUnitData> shown = isExtra ? _guestUnitData : nullptr;
    if (!isExtra && party)
        for (const auto& unit : party->ValidUnits())
            if (unit->Style->StyleId == styleId)
                shown = unit;
    if (!shown)
        co_return;
    const Handle<CharacterInformation> window =
        Instantiate<CharacterInformation>(Template::Find("crew/CharacterInformation"));
    const Answer<bool> isClosed;
    // The copy in the callback shares its value with isClosed, so the write here ends the wait
    // below.
    window->OnClose = {Always, [isClosed](bool) { *isClosed = true; }};
    CharacterInformation::Setting setting;
    setting.Mode = IsMain() ? CharacterInformation::Mode::ExtraUnit : CharacterInformation::Mode::Other;
    setting.Unit = shown;
    setting.QuestInfo = MakeRef<PartyEditQuestInfo>(CreateQuestInfo());
    setting.SortOrder = 2;
    window->Initialize(std::move(setting));
    UIUtil::SetDisplay(_setting.Root, false);
    co_yield WaitUntilClosed(window, isClosed);
    // The page was hidden behind the window. It is shown again first, and the figures of the party
    // are reopened after that.
    UIUtil::SetDisplay(_setting.Root, true);
    _questDetailParty->ReOpenSpine();
}

Routine QuestDetail::ShowRewards()
{
    // Kept in the field so that Initialize can fill the window again and TurnTo can see that it
    // stands; the local handle is what this routine waits on.
    _questDetailReward = Instantiate<QuestDetailReward>(Template::Find("quest/QuestDetailReward"));
    const Handle<QuestDetailReward> window = _questDetailReward;
    const Answer<bool> isClosed;
    window->OnClose = {Always, [isClosed] { *isClosed = true; }};
    window->OnTapLeft = {this, [this] { TurnTo(_setting.OnTapLeft); }};
    window->OnTapRight = {this, [this] { TurnTo(_setting.OnTapRight); }};
    window->Initialize(CreateRewardSetting());
    co_yield WaitUntilClosed(window, isClosed);
}

Routine QuestDetail::ShowDismantleOption()
{
    // On completion only the dismantle text is drawn again, as nothing else on the page depends on
    // that choice.
    return OptionMenuDialogContent::Show({.OpenMode = OptionMenuDialogContent::Setting::Mode::Dismantle,
        .OnComplete = {this, &QuestDetail::ShowDismantle}});
}

// ---- led by hand

AppButton* QuestDetail::GetTargetButton(ButtonType type)
{
    // The party button is the only one that can be pointed out; any other type gives null, and
    // FocusButton then ends at once.
    if (type != ButtonType::PartyList)
        return nullptr;
    AppButton* button = _questDetailParty->GetPartyButton();
    const Callback<void()> edit{this, [this] { DoNext({this, &QuestDetail::EditParty}); }};
    // Drops the usual handler and also what an earlier FocusButton had added, so repeated calls
    // don't pile up and one tap opens the editor once.
    UIUtil::RemoveAllListeners(button);
    UIUtil::AddListener(button, edit);
    return button;
}

// Adds onClick behind the handler from GetTargetButton, so a tap first asks for the editor and
// then tells the caller. Without a target it returns, and onClick is never called.
Routine QuestDetail::FocusButton(ButtonType type, Callback<void()> onClick)
{
    const Handle<AppButton> button = GetTargetButton(type);
    if (!button)
        co_return;
    // The button may be disabled at this point, and the player couldn't follow the tutorial if it
    // didn't take the tap.
    UIUtil::SetButtonInteractable(button, true);
    UIUtil::AddListener(button, onClick);
    co_yield TutorialManager::Instance()->ShowRectBlock(TutorialManager::RectBlockSetting::Around(button));
}

} // namespace App
