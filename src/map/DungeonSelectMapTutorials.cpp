// What is explained on the story map: after a quest, by hand, and what is new on the map itself, in pictures.
#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/rules/quest/QuestConditions.hpp"
#include "map/DungeonSelectMap.hpp"
#include "menus/OptionMenuDialogContent.hpp"
#include "quest/detail/QuestDetailParty.hpp"
#include "records/master/home.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/quest.hpp"
#include "records/master/tutorial.hpp"

#include <algorithm>

namespace App
{

using enum MstTutorialTypeEnum;

namespace
{

// Nobody can set out while they are taught something else, and the map shows it.
using Places = std::vector<Handle<DungeonSelectMapPlaceIcon>>;

void SetButtons(const Places& places, bool isOn)
{
    for (const auto& place : places)
        if (place)
            place->SetButton(isOn);
}

Places ShutPlaces(const DungeonSelectMapBackData& map)
{
    Places places = map.GetIcons();
    std::erase_if(places, [](const auto& place) { return !place->IsPlayable(); });
    SetButtons(places, false);
    return places;
}

} // namespace

// ---- left behind by a quest

Routine DungeonSelectMap::ShowTutorial()
{
    const auto tutorials = TutorialManager::Instance();
    const auto type = tutorials->GetReserveTemporaryTutorial();
    switch (type)
    {
    case QuestClearEquipWeapon: co_yield ShowTutorialEquipWeapon(); break;
    case QuestClearGoAbilityPanel: co_yield ShowTutorialGoAbilityPanel(); break;
    case QuestClearUpgradeWeapon: co_yield ShowTutorialUpgradeWeapon(); break;
    case QuestClearGuestIntroduction:
    case QuestClearSkipTicket:
        if (GetDataType(type) != MstTutorialDataTypeEnum::Image)
            break;
        co_yield tutorials->ShowImage(type);
        tutorials->PlayedTemporaryTutorial(true);
        break;
    case QuestClearWeaponAutoDismantleOption:
        if (GetDataType(type) == MstTutorialDataTypeEnum::Choice)
            co_yield AskAutoDismantle();
        break;
    default: break;
    }
}

Routine DungeonSelectMap::AskAutoDismantle()
{
    const auto tutorials = TutorialManager::Instance();
    if (co_await tutorials->ShowChoice(QuestClearWeaponAutoDismantleOption,
            Dialog::ButtonInfo{Message::Get(MstMessageTypeEnum::Yes)},
            Dialog::ButtonInfo{Message::Get(MstMessageTypeEnum::No)}))
        co_yield OptionMenuDialogContent::Show({.OpenMode = OptionMenuDialogContent::Setting::Mode::Dismantle});
    tutorials->PlayedTemporaryTutorial(true);
}

// Into the party's editor, by the detail of the quest at hand. The editor goes on with it.
Routine DungeonSelectMap::ShowTutorialEquipWeapon()
{
    const auto hasDetail = [](const auto& icon)
    {
        const auto* data = icon && icon->IsPlayable() ? icon->GetIconData() : nullptr;
        return data && GetDungeonRecord(data->CacheQuestRecord, Master());
    };
    const auto place = _currentPlaceIcon;
    if (!hasDetail(place)) // the fight before it was at a place without a way down
    {
        const auto icons = _dungeonSelectMapBackData->GetIcons();
        const auto other = std::ranges::find_if(icons, hasDetail);
        if (other == icons.end())
            co_return;
        SetCurrentPlace(*other);
    }
    const auto tutorials = TutorialManager::Instance();
    tutorials->PlayedTemporaryTutorial(false);
    tutorials->SetExternalInput(false);
    const Places shut = ShutPlaces(*_dungeonSelectMapBackData);
    SetSceneObjectActive(_nullButton, false);
    tutorials->SetTransparentBlock(true);
    co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::QuestClearEquipWeapon_01);

    SetUpQuestDetail();
    while (_questDetail && !_questDetail->IsClose() && !_questDetail->IsReady())
        co_yield Frame{};
    const Answer<bool> isTapped;
    if (_questDetail && _questDetail->GetTargetButton(QuestDetail::ButtonType::PartyList))
    {
        const auto party = _questDetail->GetDetailParty();
        party->SetButtons(false);
        party->SetPartyListButton(true);
        co_yield Seconds{0.1f};
        const auto onTap = [isTapped]
        {
            TutorialManager::Instance()->ClearBlock();
            *isTapped = true;
        };
        co_yield _questDetail->FocusButton(QuestDetail::ButtonType::PartyList, {this, onTap});
        tutorials->SetTransparentBlock(false);
        while (!*isTapped)
            co_yield Frame{};
        tutorials->SetTransparentBlock(true);
        while (!_questDetail->IsShowPartyEdit())
            co_yield Frame{};
        tutorials->SetTransparentBlock(false);
        while (_questDetail->IsShowPartyEdit())
            co_yield Frame{};
        _questDetail->GetDetailParty()->SetButtons(true);
    }
    SetButtons(shut, true);
    SetSceneObjectActive(_nullButton, true);
    TutorialManager::LetGo();
    if (_currentPlaceIcon == place)
    {
        _stateMachine.Next(State::ShowDetail);
        co_return;
    }
    if (_questDetail) // it was only the way to the editor, and nobody should set out from there
        _questDetail->Close();
    SetCurrentPlace(place);
    _stateMachine.Next(State::Idle);
}

// ---- by hand, through the side menu

Routine DungeonSelectMap::ShowTutorialGoAbilityPanel()
{
    return LeadThroughMenu({.Message = MstTutorialMessageTypeEnum::QuestClearGoAbilityPanel_01,
        .Target = MstHomeButtonTypeEnum::AbilityPanel,
        .Scene = SceneDefine::StaticScene::AbilityPanelEdit});
}

Routine DungeonSelectMap::ShowTutorialUpgradeWeapon()
{
    return LeadThroughMenu({.Message = MstTutorialMessageTypeEnum::QuestClearUpgradeWeapon_01,
        .Target = MstHomeButtonTypeEnum::WeaponCustom,
        .Scene = SceneDefine::StaticScene::WeaponCustom,
        .GoesOnThere = true});
}

// Three taps: the side menu, its upgrade menu, and the entry there, which leaves for another screen.
Routine DungeonSelectMap::LeadThroughMenu(WayThroughMenu way)
{
    const auto menu = _commonMenuObject;
    if (!menu->GetOpenButton())
        co_return;
    const auto tutorials = TutorialManager::Instance();
    tutorials->PlayedTemporaryTutorial(!way.GoesOnThere);
    tutorials->SetExternalInput(false);
    AppTimeUtil::EnableCheckRelogin = false;
    const Places shut = ShutPlaces(*_dungeonSelectMapBackData);
    SetSceneObjectActive(_nullButton, false);
    tutorials->SetTransparentBlock(true);
    co_yield tutorials->ShowAndHideMessage(way.Message);

    const Answer<int> taps;
    const Callback<void()> onTap{this, [taps]
        {
            ++*taps;
            TutorialManager::Instance()->ClearBlock();
        }};
    const Callback<void()> onTapOpen{this, [onTap, menu]
        {
            menu->Show();
            onTap();
        }};
    UIUtil::AddListener(menu->GetOpenButton(), onTapOpen);
    co_yield tutorials->ShowRectBlock(TutorialManager::RectBlockSetting::Around(menu->GetOpenButton()));
    co_yield WaitForTap(taps, 1);
    UIUtil::RemoveListener(menu->GetOpenButton(), onTapOpen);
    co_yield menu->WaitOpen();
    if (menu->GetTargetButton(MstHomeButtonTypeEnum::Upgrade))
    {
        co_yield menu->FocusButton(MstHomeButtonTypeEnum::Upgrade, onTap);
        co_yield WaitForTap(taps, 2);
        co_yield menu->WaitUpgradeOpen();
    }
    if (menu->GetTargetButton(way.Target))
    {
        co_yield menu->FocusButton(way.Target, onTap);
        co_yield WaitForTap(taps, 3);
    }
    // Whatever was tapped last is on its way now; where an entry is missing the player goes on alone.
    AppTimeUtil::EnableCheckRelogin = true;
    SetButtons(shut, true);
    SetSceneObjectActive(_nullButton, true);
    TutorialManager::LetGo();
}

Routine DungeonSelectMap::WaitForTap(Answer<int> taps, int wanted)
{
    const auto tutorials = TutorialManager::Instance();
    tutorials->SetTransparentBlock(false);
    while (*taps < wanted)
        co_yield Frame{};
    tutorials->SetTransparentBlock(true);
}

// ---- what the map itself has to tell

Routine DungeonSelectMap::ShowKeyCharacterTutorial() { return ShowImageIfDue(DungeonSelectMapKeyCharaAppeal); }

Routine DungeonSelectMap::ShowAnotherTutorial()
{
    if (_currentDifficulty == MstQuestDifficultyEnum::Another
        && IsTutorialQuestHere(DungeonSelectMapAnotherIntroduction))
        co_yield ShowImageIfDue(DungeonSelectMapAnotherIntroduction);
}

Routine DungeonSelectMap::ShowHardcorePlaceTutorial()
{
    if (_currentDifficulty == MstQuestDifficultyEnum::Challenge)
        co_yield ShowImageIfDue(DungeonSelectMapHardcorePlace);
}

Routine DungeonSelectMap::ShowDungeonClearGetBeginnerGachaTicketTutorial()
{
    if (_currentDifficulty == MstQuestDifficultyEnum::Origin && IsTutorialQuestHere(DungeonClearGetBeginnerGachaTicket))
        co_yield ShowImageIfDue(DungeonClearGetBeginnerGachaTicket);
}

Routine DungeonSelectMap::ShowImageIfDue(MstTutorialTypeEnum type)
{
    return TutorialManager::ShowImageIfNeeded(MstTutorialSceneTypeEnum::DungeonSelectMap, type);
}

bool DungeonSelectMap::IsTutorialQuestHere(MstTutorialTypeEnum type) const
{
    const MasterdataAccessor& master = Master();
    for (const auto& condition : GetConditionRecords(GetRecord(master.Get<MstTutorialParamRecord>(), type), master))
        if (condition->PlayableQuestId > 0)
        {
            const auto quest = master.Get<MstQuestRecord>().Get(condition->PlayableQuestId);
            return quest && FieldOf(GetMapMasterRecord(quest, master).first, &MstMapRecord::Id) == _currentMapId;
        }
    return false;
}

} // namespace App
