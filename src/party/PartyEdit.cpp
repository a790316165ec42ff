#include "party/PartyEdit.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/queries/user/PartyEquipExtensions.hpp"
#include "data/queries/user/UserStyleDataExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/rules/event/MstWalldefenseRecordExtensions.hpp"
#include "data/rules/party/MstPartyUnitPositionEnumExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "gear/OpenWindow.hpp"
#include "hub/event/SeasonChallenges.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/session/TemporaryData.hpp"
#include "kit/tutorial/TutorialManager.hpp"
#include "net/api/ResCode.hpp"
#include "party/AutoEquip.hpp"
#include "party/EquipCheckDialogContent.hpp"
#include "party/PartyAutoEdit.hpp"
#include "party/PartyQuestName.hpp"
#include "platform/SnsManager.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/tutorial.hpp"
#include "ui/text/FontSetting.hpp"
#include "ui/text/InputFieldValidate.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(PartyEdit)

namespace
{

Ref<Dialog::Setting> MakeQuestion(MstMessageTypeEnum title, MstMessageTypeEnum question)
{
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(title);
    dialog->Message = Message::Get(question);
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    return dialog;
}

// What a run has made of the party, by its members as they are there.
void TakeOver(PartyData& party, const ClientPartyData& run)
{
    const auto indexOf = [](const auto& gear) { return gear ? std::max<int64_t>(gear->UniqueIdx, 0) : 0; };
    for (const auto& unit : party.Units)
    {
        const auto member = run.GetUnit(unit->PositionIdx);
        *unit = {.PositionIdx = unit->PositionIdx};
        if (!member)
            continue;
        unit->CharaId = member->Chara->CharaId;
        unit->StyleId = member->Style->StyleId;
        unit->WeaponUniqueIdx = indexOf(member->Weapon);
        unit->SpiritUniqueIdx = indexOf(member->BlessingSpirit);
        unit->AccessoryUniqueIdx = indexOf(member->Accessory);
        unit->DisableSpiritSkill = member->DisableSpiritSkill;
    }
    party.MainSpiritUniqueIdx = indexOf(run.MainSpirit);
}

Ref<Dialog::Setting> MakeEquipCheck(const EquipCheckDialogContent::Setting& setting)
{
    const auto dialog = MakeRef<Dialog::Setting>(
        Dialog::Setting(Message::Get(MstMessageTypeEnum::TitleCaution), "crew/EquipCheckDialogContent"));
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->InitializeContent<EquipCheckDialogContent>(setting);
    return dialog;
}

} // namespace

void PartyEdit::WhenCreated()
{
    OnTap(_okButton, {this, &PartyEdit::OnTapOk});
    UIUtil::AddListener(_autoEditButton, {this, &PartyEdit::OnTapAutoEdit});
    UIUtil::AddListener(_nextButton, {this, [this] { OnTapPage(1); }});
    UIUtil::AddListener(_lastButton, {this, [this] { OnTapPage(-1); }});
    UIUtil::AddListener(_dispChangeButton,
        {this, [this]
            {
                if (!IsIdle())
                    return;
                _dispStatusType = DispStatusType((int(_dispStatusType) + 1) % int(DispStatusType::Max));
                Row()->SetDispStatusType(_dispStatusType);
            }});
    _swipe->OnSwipe.Add({this, &PartyEdit::OnSwipe});
    SnsManager::ShareFrom(_captureButton, this);
    UIUtil::InitInputFieldValidate(_partyName, int(CalcPartyEdit::PartyNameMaxLength), true)->OnEndEdit = {
        this, &PartyEdit::OnEndPartyName};
    for (const auto& row : _rows)
    {
        row->OnSelectSpiritItem = {this, [this](SpiritMemberItem*) { OnTapMainSpirit(); }};
        row->OnPressSpiritItem = {this,
            [this](SpiritMemberItem*) { Do({this, [this] { return ShowSpirit(Party()->MainSpiritUniqueIdx, {}); }}); }};
        row->OnPressExtraItem = {this, [this](ExtraMemberListItem*)
            {
                Do({this, [this]
                    {
                        return ShowCharacter(_setting.ExtraUnit, CharacterInformation::Mode::ExtraUnit, GetMembers());
                    }});
            }};
    }
    _selectList->OnTapStyle = {this, [this](const Ref<PlayerStyleData>& style)
        { Do({this, [this, id = style->StyleId] { return Place(*_selected, id); }}); }};
    _selectList->OnTapSpirit = {
        this, [this](const Ref<SpiritData>& spirit) { Do({this, [this, spirit] { return SetMainSpirit(spirit); }}); }};
    _selectList->OnPressStyle = {this, &PartyEdit::ShowPickedCharacter};
    _selectList->OnPressSpirit = {this, [this](const Ref<SpiritData>& spirit)
        { Do({this, [this, spirit] { return ShowSpirit(spirit->UniqueIdx, _selectList->GetSpiritIds()); }}); }};
    _selectList->OnTapRemove = {this, &PartyEdit::OnTapRemove};
    _selectList->OnClose = {this, &PartyEdit::CloseSelectList};
    _selectList->Close();
}

void PartyEdit::Initialize(Setting setting)
{
    _setting = std::move(setting);
    if (_setting.ClientParty)
        _setting.ClientParty = _setting.ClientParty->Clone(); // the cards change it
    _partyNo = GetCurrentPartyNo();
    _partys = std::make_shared<EditedPartys>(TakePartys());
    _isRunChanged = false;
    ClearWeaponMightDec();

    UIUtil::SetText(_title, Message::Get(MstMessageTypeEnum::Party) + Message::Get(MstMessageTypeEnum::PartyEdit));
    for (AppButton* button : {static_cast<AppButton*>(_okButton), static_cast<AppButton*>(_autoEditButton),
             static_cast<AppButton*>(_nextButton), static_cast<AppButton*>(_lastButton)})
        UIUtil::SetDisplay(button, !IsRun());
    _partyName->Interactable = _setting.Mode == Mode::Edit;
    UIUtil::SetDisplay(_nullPartyNameButton, _partyName->Interactable);
    _dispStatusType = IsRun() ? DispStatusType::Hp : DispStatusType::Level;
    _partyNumberButtons->OnTapPartyButton = {this, [this](const Ref<PartyData>& party)
        {
            if (party->PartyNo != _partyNo && !_selectList->IsOpen())
                Do({this, [this, no = party->PartyNo] { return TurnTo(no, no > _partyNo ? 1 : -1); }});
        }};
    _menu->Initialize({.OpenCommonMenu = {this, [this] { Do({this, &PartyEdit::ShowMenu}); }},
        .CloseCommonMenu = {this, [this] { _menu->Hide(); }},
        .OnTranslation = {this, [this](SceneDefine::StaticScene scene) { _chosenScene = scene; }}});
    UIUtil::SetDisplay(_menu, !IsRun());
    for (auto& row : _rows)
        UIUtil::SetDisplay(row, row == _rows[_row]);
    Show();
    Row()->PlayInAnimation();
    Do({this, &PartyEdit::ShowTutorial});
}

// ---- lessons

Routine PartyEdit::ShowTutorial()
{
    using Type = MstTutorialTypeEnum;
    const auto tutorials = TutorialManager::Instance();
    if (tutorials && tutorials->GetReserveTemporaryTutorial() == Type::QuestClearEquipWeapon)
        return ExplainWeapons();
    return TutorialManager::ShowImageIfNeeded(MstTutorialSceneTypeEnum::PartyEdit, Type::PartyEditSpiritProtection);
}

// The story map has led the player here. It ends with the weapons of whoever has the one that it is about.
Routine PartyEdit::ExplainWeapons()
{
    const auto tutorials = TutorialManager::Instance();
    tutorials->PlayedTemporaryTutorial(true);
    tutorials->SetExternalInput(false);
    tutorials->SetTransparentBlock(true);
    while (!Row()->IsReady())
        co_yield Frame();
    co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::QuestClearEquipWeapon_02);

    const int64_t weaponId = FieldOf(GetRecord(MasterdataAccessor::Instance().Get<MstTutorialParamRecord>(),
                                         MstTutorialTypeEnum::QuestClearEquipWeapon),
        &MstTutorialParamRecord::WeaponId);
    const auto& cards = Row()->GetCurrentCharacterListItems();
    const auto owner = std::ranges::find_if(cards,
        [weaponId](const auto& card) { return card->GetWeaponData() && card->GetWeaponData()->WeaponId == weaponId; });
    const auto somebody = std::ranges::find_if(cards, [](const auto& card) { return !card->IsEmpty(); });
    if (somebody == cards.end())
    {
        tutorials->SetTransparentBlock(false);
        tutorials->SetExternalInput(true);
        co_return;
    }
    const Handle<CharacterListItem> card = owner == cards.end() ? *somebody : *owner;
    const auto button = card->GetWeaponButton();
    const Answer<bool> isTapped;
    UIUtil::AddListener(button, {this, [isTapped] { *isTapped = true; }});
    co_yield tutorials->ShowRectBlock(TutorialManager::RectBlockSetting::Around(button));
    tutorials->SetTransparentBlock(false);
    while (!*isTapped)
        co_yield Frame();
    tutorials->ClearBlock();
    Run(ExplainWeaponList());
    co_yield EditEquipment(card->GetPosition(), CharacterEditSequence::InitType::Weapon);
}

Routine PartyEdit::ExplainWeaponList()
{
    const auto tutorials = TutorialManager::Instance();
    tutorials->SetTransparentBlock(true);
    Handle<CharacterEditSequence> list;
    for (; !list || !list->IsIdle(); list = Scene::FindComponent<CharacterEditSequence>())
        co_yield Frame();
    co_yield tutorials->ShowAndHideMessage(MstTutorialMessageTypeEnum::QuestClearEquipWeapon_03);
    tutorials->SetTransparentBlock(false);
    tutorials->SetExternalInput(true);
}

// ---- which parties these are

EditedPartys PartyEdit::TakePartys() const
{
    if (_wallDefense)
        return PartyEditWallDefense::TakePartys();
    const auto& store = *Hub<PartyStore>();
    Parties partys;
    for (const auto& party : IsFiveMain() ? store.SeasonChallengePartys() : store.Partys())
        partys.push_back(Clone(party));
    if (IsRun())
    {
        std::erase_if(partys, [this](const auto& party) { return party->PartyNo != _partyNo; });
        if (_setting.ClientParty && !partys.empty())
            TakeOver(*partys.front(), *_setting.ClientParty);
    }
    return EditedPartys(std::move(partys));
}

int32_t PartyEdit::GetCurrentPartyNo() const
{
    if (_wallDefense)
        return PartyStore::GetCurrentWdPartyNo();
    if (!IsFiveMain())
        return PartyStore::GetCurrentPartyNo();
    const auto battle = _setting.QuestInfo ? _setting.QuestInfo->SeasonChallengeBattleSetting : nullptr;
    return SeasonChallenges::GetCurrentSeasonChallengePartyNo(
        battle ? battle->DayOfWeekTypeId : MstDayOfWeekTypeEnum::MONDAY);
}

void PartyEdit::SetCurrentPartyNo(int32_t partyNo) const
{
    if (_wallDefense)
        PartyStore::SetCurrentWdPartyNo(partyNo);
    else if (IsFiveMain())
        Hub<TemporaryData>()->ClientTemporaryData.CurrentSeasonChallengePartyNo = partyNo;
    else if (!IsRun())
        PartyStore::SetCurrentPartyNo(partyNo);
}

AutoEditWindow::InitType PartyEdit::GetAutoEditInitType() const
{
    return _wallDefense ? AutoEditWindow::InitType::WallDefensePartyEdit : AutoEditWindow::InitType::PartyEdit;
}

// Each day of a season has its own foe and its own party.
Ref<const PartyEditQuestInfo> PartyEdit::GetQuestInfo(int32_t partyNo) const
{
    if (!IsFiveMain() || !_setting.QuestInfo || !_setting.QuestInfo->SeasonChallengeRecord)
        return _setting.QuestInfo;
    const auto quest = MakeRef<PartyEditQuestInfo>(*_setting.QuestInfo);
    quest->SeasonChallengeBattleSetting = GetBattleSettingRecord(quest->SeasonChallengeRecord,
        MasterdataAccessor::Instance(), SeasonChallenges::SeasonChallengePartyDayOfWeek(partyNo));
    return quest;
}

// ---- the party on screen

Ref<SpiritData> PartyEdit::GetMainSpirit() const { return GetSpiritData(&Hub()->User(), Party()->MainSpiritUniqueIdx); }

std::optional<MightSetting> PartyEdit::GetMightSetting() const
{
    const auto quest = GetQuestInfo(_partyNo);
    return quest ? quest->CreateMightSetting() : std::nullopt;
}

int64_t PartyEdit::GetMight() const
{
    const auto setting = GetMightSetting();
    return Hub<ClientParties>()->GetPartyMight(Party(), setting ? &*setting : nullptr, IsFiveMain()).Might;
}

void PartyEdit::ShowParty(PartyMemberList* row, int32_t partyNo)
{
    PartyMemberList::Setting setting{.Parent = GetSceneObject(),
        .PartyData = _partys->Get(partyNo),
        .ClientPartyData = _setting.ClientParty,
        .Mode = _setting.Mode,
        .ParamType = IsRun() ? PartyEditParamType::Dungeon
            : _wallDefense   ? PartyEditParamType::WallDefense
                             : PartyEditParamType::Home,
        .ExtraUnit = _setting.ExtraUnit,
        .DispStatusType = _dispStatusType};
    if (const auto quest = GetQuestInfo(partyNo))
        setting.QuestInfo = *quest;
    row->Initialize(setting);
}

void PartyEdit::Show()
{
    ShowParty(Row(), _partyNo);
    ShowSelection();
    ShowNames();
    _partyNumberButtons->Initialize(_partys->GetAll(), _partyNo);
    UIUtil::SetDisplay(_partyNumberButtons, !IsRun());
    ShowMight();
    ShowOk();
}

void PartyEdit::ShowNames()
{
    const auto quest = GetQuestInfo(_partyNo);
    UIUtil::SetText(_questTitle, GetQuestName(quest.get()));
    _attributeCorrelationDiagram->Initialize(quest);
    const auto rescue =
        quest && quest->EventType == MstEventTypeEnum::Rescue ? Hub<PartyStore>()->RescueParty() : nullptr;
    const Text name = rescue ? rescue->PartyName : Party()->PartyName;
    UIUtil::SetText(_partyName, name);
    UIUtil::SetDisplay(_partyName, _partyName->Interactable || !name.empty());
    _partyName->GetSceneObject()->Get<InputFieldValidate>()->SetDefaultText(name);
}

void PartyEdit::ShowMight()
{
    const auto setting = GetMightSetting();
    const auto might = Hub<ClientParties>()->GetPartyMight(Party(), setting ? &*setting : nullptr, IsFiveMain());
    UIUtil::SetText(_mightText, StringExtensions::WithComma(might.Might));
    SetFontMaterial(_mightText,
        might.Might == might.BaseMight      ? "Status_UpMix"
            : might.Might > might.BaseMight ? "Status_Up"
                                            : "Status_Down");
    if (_wallDefense)
        _wallDefense->Show(*_partys, _partyNo);
}

void PartyEdit::ShowOk() { UIUtil::SetButtonInteractable(_okButton, IsChanged()); }

void PartyEdit::OnTapPage(int way)
{
    const auto& partys = _partys->GetAll();
    const auto shown = std::ranges::find(partys, _partyNo, &PartyData::PartyNo);
    const int count = int(partys.size()), next = (int(shown - partys.begin()) + way + count) % count;
    if (!IsRun() && Row()->IsReady())
        Do({this, [this, way, no = partys[size_t(next)]->PartyNo] { return TurnTo(no, way); }});
}

void PartyEdit::OnSwipe(const Swipe& swipe)
{
    constexpr float LeastLength = 120;
    if (!IsIdle() || swipe.Length < LeastLength)
        return;
    if (_selectList->IsOpen())
    {
        if (swipe.Direction == Swipe::Way::Down && !swipe.Over->IsBelow(_selectList->GetSceneObject()))
            CloseSelectList();
    }
    else if (swipe.Direction == Swipe::Way::Left)
        OnTapPage(1);
    else if (swipe.Direction == Swipe::Way::Right)
        OnTapPage(-1);
}

void PartyEdit::OnPointerClick(PointerEvent& event)
{
    if (IsIdle() && _selectList->IsOpen() && !event.Pressed->IsBelow(_selectList->GetSceneObject()))
        CloseSelectList();
}

Routine PartyEdit::TurnTo(int32_t partyNo, int way)
{
    CloseSelectList();
    if (!_partys->GetChanged().empty())
    {
        const Answer<bool> isSaved;
        co_yield Save(isSaved);
        if (!*isSaved)
        {
            Show();
            co_return;
        }
    }
    AppButton::PlaySe(SeMap::SystemType::Slide);
    PartyMemberList* old = Row();
    _row = 1 - _row;
    _partyNo = partyNo;
    UIUtil::SetDisplay(Row(), true);
    const float width = float(way) * _canvas->GetRect()->GetRect().Width;
    Row()->SetPosition(width, false);
    Show();
    while (!Row()->IsReady())
        co_yield Frame();
    Row()->SetPosition(0, true);
    old->SetPosition(-width, true);
    while (!Row()->IsReady())
        co_yield Frame();
    UIUtil::SetDisplay(_rows[1 - _row], false);
}

void PartyEdit::OnEndPartyName(const std::string& name)
{
    _partys->SetName(_partyNo, name);
    ShowOk();
}

// ---- who and what

void PartyEdit::OnTapChara(CharacterListItem* card)
{
    const Position position = card->GetPosition();
    if (!IsIdle())
        return;
    if (_isMainSpiritSelected)
        CloseSelectList();
    if (IsRun() && IsSub(position) && !card->IsEmpty() && !card->IsAlive())
        return; // the fallen stay behind
    const auto styleAt = [this](Position place) { return _partys->GetUnit(_partyNo, place)->StyleId; };
    if (!_selected)
    {
        _selected = position;
        ShowSelection();
        OpenStyleList();
    }
    else if (*_selected == position)
        CloseSelectList();
    else if (const int64_t other = styleAt(position)) // the two change places
        Do({this, [this, place = *_selected, other] { return Place(place, other); }});
    else
        Do({this, [this, position, moved = styleAt(*_selected)] { return Place(position, moved); }});
}

void PartyEdit::ShowSelection()
{
    for (const auto& card : Row()->GetCurrentCharacterListItems())
        card->SetSelect(_selected == card->GetPosition());
    Row()->GetCurrentSpiritMemberItem()->SetSelect(_isMainSpiritSelected);
}

void PartyEdit::Edit(const CharacterListItem* card, CharacterEditSequence::InitType type)
{
    Do({this, [this, position = card->GetPosition(), type] { return EditEquipment(position, type); }});
}

void PartyEdit::OnTapSpiritSkill(CharacterListItem* card)
{
    Do({this, [this, position = card->GetPosition(), skills = card->GetSpiritSkillName()]
        { return SwitchSpiritSkill(position, skills); }});
}

void PartyEdit::OnTapProtectionAbility(Ref<const MstAbilityRecord> ability)
{
    _details->ShowAbility(ability, DetailWindows::AbilityType::Protection);
}

void PartyEdit::OpenStyleList()
{
    const auto guest = _setting.ExtraUnit;
    _selectList->Open({.Party = Party(),
        .LocalPartys = _partys->GetAll(),
        .SelectedId = _partys->GetUnit(_partyNo, *_selected)->StyleId,
        .GuestCharaId = guest && guest->IsValid() && guest->IsOwner() ? guest->Chara->CharaId : 0,
        .Mode = _setting.Mode,
        .QuestInfo = GetQuestInfo(_partyNo)});
}

void PartyEdit::OnTapMainSpirit()
{
    if (!IsIdle())
        return;
    const bool isSelected = _isMainSpiritSelected;
    CloseSelectList();
    if (isSelected)
        return;
    _isMainSpiritSelected = true;
    _dispStatusType = DispStatusType::Spirit;
    ShowSelection();
    Row()->SetDispStatusType(_dispStatusType);
    _selectList->Open({.ItemType = PartyEditSelectList::ItemType::Spirit,
        .Party = Party(),
        .LocalPartys = _partys->GetAll(),
        .SelectedId = Party()->MainSpiritUniqueIdx,
        .Mode = _setting.Mode,
        .QuestInfo = GetQuestInfo(_partyNo)});
}

void PartyEdit::CloseSelectList()
{
    _selectList->Close();
    _selected.reset();
    _isMainSpiritSelected = false;
    ShowSelection();
}

Routine PartyEdit::Place(Position position, int64_t styleId)
{
    const auto style = GetStyleData(&Hub()->User(), styleId);
    if (style && _partys->FindElsewhere(_partyNo, GetCharaID(style)))
    {
        const Answer<Dialog::ButtonType> pressed;
        co_yield DialogManager::Ask(
            MakeQuestion(MstMessageTypeEnum::TitleCaution, MstMessageTypeEnum::WallDefenseEditCharaCaution), pressed);
        if (*pressed != Dialog::ButtonType::Yes)
            co_return;
    }
    CloseSelectList();
    _partys->SetStyle(_partyNo, position, styleId);
    _isRunChanged = true;
    Show();
}

void PartyEdit::OnTapRemove()
{
    if (_isMainSpiritSelected)
        Do({this, [this] { return SetMainSpirit(nullptr); }});
    else if (_selected)
        Do({this, [this] { return Place(*_selected, 0); }});
}

Routine PartyEdit::SetMainSpirit(Ref<SpiritData> spirit)
{
    const int64_t uniqueIdx = spirit ? spirit->UniqueIdx : 0;
    if (const auto wearer = spirit ? IsEquipParty(spirit, Party()) : std::nullopt)
    {
        const Answer<Dialog::ButtonType> pressed;
        co_yield DialogManager::Ask(MakeEquipCheck({.TargetItemType = EquipCheckDialogContent::TargetItemType::Spirit,
                                        .TargeItemtIdx = uniqueIdx,
                                        .EquipStyleId = *wearer,
                                        .EquipPartyNo = _partyNo,
                                        .NextPartyNo = _partyNo}),
            pressed);
        if (*pressed != Dialog::ButtonType::Yes)
            co_return;
    }
    CloseSelectList();
    _partys->SetMainSpirit(_partyNo, uniqueIdx);
    _isRunChanged = true;
    Show();
}

Routine PartyEdit::SwitchSpiritSkill(Position position, std::pair<std::string, std::string> skills)
{
    if (IsRun())
        co_return;
    const auto dialog = MakeQuestion(MstMessageTypeEnum::ConfirmWindow, MstMessageTypeEnum::ChangeSpiritSkill);
    dialog->Message = Message::Get(MstMessageTypeEnum::ChangeSpiritSkill, {skills.first, skills.second});
    dialog->SetButtonText(Dialog::ButtonType::Yes, MstMessageTypeEnum::Ok);
    dialog->SetButtonText(Dialog::ButtonType::No, MstMessageTypeEnum::Cancel);
    const Answer<Dialog::ButtonType> pressed;
    co_yield DialogManager::Ask(dialog, pressed);
    if (*pressed != Dialog::ButtonType::Yes)
        co_return;
    _partys->SetDisableSpiritSkill(_partyNo, position, !_partys->GetUnit(_partyNo, position)->DisableSpiritSkill);
    Show();
}

Routine PartyEdit::EditEquipment(Position position, CharacterEditSequence::InitType type)
{
    if (IsRun() || _partys->GetUnit(_partyNo, position)->StyleId == 0)
        co_return;
    CloseSelectList();
    const auto edit = Instantiate<CharacterEditSequence>(_characterEdit);
    edit->Initialize({.Partys = _partys,
        .PartyNo = _partyNo,
        .Position = position,
        .Type = type,
        .CanvasOrder = _canvas->Order + 1,
        .QuestInfo = GetQuestInfo(_partyNo),
        .OnTransScene = {this, [this](SceneDefine::StaticScene scene) { Run(SaveAndGoTo(scene)); }},
        .Save = {this, &PartyEdit::CheckAndSave}});
    const Answer<bool> isChanged;
    co_yield WaitForWindow(_canvas, edit, isChanged);
    Show();
    if (!_partys->GetChanged().empty())
        co_yield Save({});
    Show();
}

void PartyEdit::OnTapAutoEdit()
{
    if (!IsIdle())
        return;
    CloseSelectList();
    if (_autoEditWindow && IsFiveMain() && _autoEditWindow->PartyNo() != _partyNo) // another day, another foe
        _autoEditWindow->Dismiss(true);
    if (!_autoEditWindow)
    {
        _autoEditWindow = Instantiate<AutoEditWindow>(_autoEditWindowSource, GetSceneObject());
        _autoEditWindow->Initialize(GetSceneObject(), GetAutoEditInitType(), GetQuestInfo(_partyNo), _partyNo);
    }
    _autoEditWindow->BringIn();
}

void PartyEdit::SetAutoEdit(const AutoEditParam& param)
{
    Do({this, [this, param] { return BuildParty(param); }});
}

Routine PartyEdit::BuildParty(AutoEditParam param)
{
    const auto might = GetMightSetting();
    const int64_t before = GetMight();
    const auto quest = GetQuestInfo(_partyNo);
    const auto party = PartyAutoEdit::Run({.Param = param,
        .CurrentParty = Party(),
        .LocalPartys = _partys->GetAll(),
        .MightSetting = might ? &*might : nullptr,
        .ExtraUnit = _setting.ExtraUnit,
        .QuestInfo = quest,
        .IsFiveMain = IsFiveMain()});
    if (party && _partys->WouldTakeFromOthers(_partyNo, party->Units, party->MainSpiritUniqueIdx))
    {
        const Answer<Dialog::ButtonType> pressed;
        co_yield DialogManager::Ask(
            MakeQuestion(MstMessageTypeEnum::TitleCaution, MstMessageTypeEnum::WallDefenseEditAutoCaution), pressed);
        if (*pressed != Dialog::ButtonType::Yes)
            co_return; // to choose anew
    }
    _autoEditWindow->Dismiss(false);
    if (!party)
        co_return;
    _partys->Replace(_partyNo, party->Units, party->MainSpiritUniqueIdx);
    Show();
    if (const int64_t change = GetMight() - before)
    {
        _mightUpDown->SetUp(change > 0, std::abs(change));
        Run(_mightUpDown->PlayAnimation());
    }
}

// ---- all about one of them

void PartyEdit::OnPressWeapon(CharacterListItem* card)
{
    Do({this, [this, id = card->GetWeaponUniqueIdx()] { return ShowWeapon(id); }});
}
void PartyEdit::OnPressSpirit(CharacterListItem* card)
{
    Do({this, [this, id = card->GetSpiritUniqueIdx()] { return ShowSpirit(id, {}); }});
}
void PartyEdit::OnPressAccessory(CharacterListItem* card)
{
    Do({this, [this, id = card->GetAccessoryUniqueIdx()] { return ShowAccessory(id); }});
}

void PartyEdit::OnPressChara(CharacterListItem* card)
{
    const auto member =
        Hub<ClientParties>()->GetClientPartyUnitData(_partys->GetUnit(_partyNo, card->GetPosition()), GetMainSpirit());
    const auto mode = IsRun() ? CharacterInformation::Mode::Other : CharacterInformation::Mode::List;
    if (member)
        Do({this, [this, member, mode] { return ShowCharacter(member, mode, GetMembers()); }});
}

std::vector<CharacterInformation::ChangeSetting> PartyEdit::GetMembers() const
{
    std::vector<CharacterInformation::ChangeSetting> members;
    for (const auto& unit : Party()->Units)
        if (const auto member = Hub<ClientParties>()->GetClientPartyUnitData(unit, GetMainSpirit()))
            members.push_back({.Unit = member});
    if (_setting.ExtraUnit)
        members.push_back({.Mode = CharacterInformation::Mode::ExtraUnit, .Unit = _setting.ExtraUnit});
    return members;
}

void PartyEdit::ShowPickedCharacter(const Ref<PlayerStyleData>& style)
{
    const auto asMember = [](const Ref<PlayerStyleData>& other)
    {
        return Hub<ClientParties>()->GetClientPartyUnitData(MakeRef<PartyUnitData>(PartyUnitData{
                                                                                       .CharaId = GetCharaID(other),
                                                                                       .StyleId = other->StyleId,
                                                                                       .PositionIdx = Position::Max,
                                                                                   })
                                                                .get(),
            {});
    };
    std::vector<CharacterInformation::ChangeSetting> others;
    for (const auto& other : _selectList->GetStyleList())
        if (IsPartyEditable(other))
            others.push_back({.Mode = CharacterInformation::Mode::List, .Unit = asMember(other)});
    Do({this, [this, member = asMember(style), others]
        { return ShowCharacter(member, CharacterInformation::Mode::List, others); }});
}

Routine PartyEdit::ShowCharacter(Ref<ClientPartyUnitData> unit, CharacterInformation::Mode mode,
    std::vector<CharacterInformation::ChangeSetting> others)
{
    const auto page = Instantiate<CharacterInformation>(_characterInformation);
    CharacterInformation::Setting setting;
    setting.Mode = mode;
    setting.Unit = std::move(unit);
    setting.QuestInfo = GetQuestInfo(_partyNo);
    setting.SortOrder = _canvas->Order + 1;
    setting.ChangeSettingList = std::move(others);
    setting.PartyEditMode = _setting.Mode;
    page->PrepareSubScreen = {this, &PartyEdit::CheckAndSave};
    page->Initialize(std::move(setting));
    const Answer<bool> isChanged;
    co_yield WaitForWindow(_canvas, page, isChanged);
    if (!*isChanged)
        co_return;
    Show();
    if (_selectList->IsOpen())
        _selectList->ReCreate();
}

Routine PartyEdit::ShowWeapon(int64_t uniqueIdx)
{
    const auto weapon = GetWeaponData(&Hub()->User(), uniqueIdx);
    if (!weapon)
        co_return;
    const auto window = Instantiate<WeaponInformation>(_weaponInformation);
    window->SetSortOrder(_canvas->Order + 2);
    window->Initialize({.Mode = IsRun() ? WeaponInformation::Mode::Dungeon : WeaponInformation::Mode::Normal,
        .Weapon = weapon,
        .OnTransScene = {this, [this](SceneDefine::StaticScene scene) { Run(SaveAndGoTo(scene)); }}});
    window->OnShowWeaponCustom = {this, [this, window](const Ref<WeaponData>&, WeaponInformation::CustomMode)
        { Run(SaveAndGoOn(window, &WeaponInformation::ShowWeaponCustom, {this, &PartyEdit::CheckAndSave})); }};
    co_yield WaitForWindow(_canvas, window, Answer<bool>());
    _partys->DropMissing();
    Show();
}

Routine PartyEdit::ShowSpirit(int64_t uniqueIdx, List<int64_t> others)
{
    const auto spirit = GetSpiritData(&Hub()->User(), uniqueIdx);
    if (!spirit)
        co_return;
    const auto window = Instantiate<SpiritInformation>(_spiritInformation);
    window->SetSortOrder(_canvas->Order + 2);
    window->Initialize({.Spirit = spirit,
        .Mode = IsRun() ? SpiritInformation::Mode::Dungeon : SpiritInformation::Mode::Normal,
        .ChangeList = std::move(others)});
    window->OnShowSpiritCustom = {this, [this, window](const Ref<SpiritData>&, SpiritInformation::CustomMode)
        { Run(SaveAndGoOn(window, &SpiritInformation::ShowSpiritCustom, {this, &PartyEdit::CheckAndSave})); }};
    co_yield WaitForWindow(_canvas, window, Answer<bool>());
    _partys->DropMissing();
    Show();
    if (_selectList->IsOpen())
        _selectList->ReCreate();
}

Routine PartyEdit::ShowAccessory(int64_t uniqueIdx)
{
    const auto accessory = GetAccessoryData(&Hub()->User(), uniqueIdx);
    if (!accessory)
        co_return;
    const auto window = Instantiate<AccessoryInformation>(_accessoryInformation);
    window->SetSortOrder(_canvas->Order + 2);
    window->Initialize({.Accessory = accessory,
        .Mode = IsRun() ? AccessoryInformation::Mode::Restrict : AccessoryInformation::Mode::Normal});
    co_yield WaitForWindow(_canvas, window, Answer<bool>());
    Show();
}

// ---- to the server, and away

bool PartyEdit::IsChanged() const
{
    return !IsRun() && (!_partys->GetChanged().empty() || _partyNo != GetCurrentPartyNo());
}

std::string PartyEdit::GetPartyErrorMessage(CalcPartyEdit::CheckPartyResultEnum result)
{
    using enum CalcPartyEdit::CheckPartyResultEnum;
    switch (result)
    {
    case Ok: return "";
    case InvalidPartyName: return Message::Get(MstMessageTypeEnum::PartyNameError);
    case SpiritProtectionLvError: return Message::Get(MstMessageTypeEnum::SpiritLProtectionLvError);
    case WallDefenseDuplicateChara: return Message::Get(MstMessageTypeEnum::DuplicateCharaError);
    case WallDefenseDuplicateWeaponIdx: return Message::Get(MstMessageTypeEnum::DuplicateWeaponError);
    case WallDefenseDuplicateSpiritIdx: return Message::Get(MstMessageTypeEnum::DuplicateSpiritError);
    case WallDefenseDuplicateAccessoryIdx: return Message::Get(MstMessageTypeEnum::DuplicateAccessoryError);
    case SuspendStyle: return Message::Get(MstMessageTypeEnum::SuspendStyleError);
    default: return Message::Get(MstMessageTypeEnum::PartyDataError, {int32_t(result)});
    }
}

Routine PartyEdit::CheckAndSave(Answer<bool> isSaved)
{
    const auto result = _partys->Check();
    if (result == CalcPartyEdit::CheckPartyResultEnum::Ok)
        return Save(isSaved);
    return DialogManager::OpenNotice(Message::Get(MstMessageTypeEnum::TitleError), GetPartyErrorMessage(result));
}

Routine PartyEdit::Save(Answer<bool> isSaved)
{
    *isSaved = true;
    if (const auto changed = _partys->GetChanged(); !changed.empty())
    {
        const Answer<int32_t> code;
        co_yield Hub<PartyStore>()->SendPartyData(code, changed);
        *isSaved = IsSuccess(*code);
        co_yield DialogManager::TellFailure(*code);
        constexpr int32_t NameRefused = 1000;
        if (*code == NameRefused)
            if (const auto stored = Hub<PartyStore>()->GetPartyData(_partyNo))
                _partys->SetName(_partyNo, stored->PartyName);
    }
    SetCurrentPartyNo(_partyNo);
}

Routine PartyEdit::OnTapOk()
{
    CloseSelectList();
    co_yield CheckAndSave({});
    Show();
}

Routine PartyEdit::SaveAndGoTo(SceneDefine::StaticScene scene)
{
    if (IsChanged())
    {
        const Answer<Dialog::ButtonType> pressed;
        co_yield DialogManager::Ask(
            MakeQuestion(MstMessageTypeEnum::TitlePartySaveCaution, MstMessageTypeEnum::MsgPartySaveCaution), pressed);
        if (*pressed != Dialog::ButtonType::Yes)
            co_return;
        const Answer<bool> isSaved;
        co_yield CheckAndSave(isSaved);
        if (!*isSaved)
            co_return;
    }
    GoTo(scene);
}

void PartyEdit::OnTapBack()
{
    if (_selectList->IsOpen())
        CloseSelectList();
    else
        Do({this, &PartyEdit::Leave});
}

Routine PartyEdit::ShowMenu()
{
    _menu->Show();
    _chosenScene.reset();
    while (!_menu->IsClose())
    {
        co_yield Frame();
        const auto scene = std::exchange(_chosenScene, {});
        const Answer<bool> mayLeave;
        if (!scene)
            continue;
        co_yield AskToLeave(mayLeave);
        if (*mayLeave)
            GoTo(*scene);
    }
}

Routine PartyEdit::AskToLeave(Answer<bool> mayLeave)
{
    *mayLeave = true;
    if (IsChanged())
    {
        const auto caution = MakeQuestion(MstMessageTypeEnum::TitleCaution, MstMessageTypeEnum::MsgNoSaveCaution);
        caution->SetButtonText(Dialog::ButtonType::No, MstMessageTypeEnum::Cancel);
        const Answer<Dialog::ButtonType> pressed;
        co_yield DialogManager::Ask(caution, pressed);
        *mayLeave = *pressed == Dialog::ButtonType::Yes;
    }
}

Routine PartyEdit::Leave()
{
    const Answer<bool> mayLeave;
    co_yield AskToLeave(mayLeave);
    if (!*mayLeave)
        co_return;
    if (!IsRun() || !_isRunChanged)
    {
        OnClose(nullptr, nullptr);
        co_return;
    }
    const auto party = Party();
    auto members = _setting.ClientParty ? _setting.ClientParty->Clone() : MakeRef<ClientPartyData>();
    members->MainSpirit = GetMainSpirit();
    std::erase_if(members->Units, [](const auto& unit) { return !IsExtra(unit.first); }); // the guest stays
    for (const auto& unit : party->Units)
        if (const auto member = Hub<ClientParties>()->GetClientPartyUnitData(unit, members->MainSpirit))
            members->Units[unit->PositionIdx] = member;
    OnClose(party, members);
}

void PartyEdit::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _rows, _selectList, _partyNumberButtons, _attributeCorrelationDiagram, _details,
        _partyName, _nullPartyNameButton, _mightText, _title, _questTitle, _mightUpDown));
    fields.BindOptional(NAMED(_wallDefense));
    fields.Bind(
        NAMED(_menu, _captureButton, _okButton, _autoEditButton, _dispChangeButton, _nextButton, _lastButton, _swipe));
    fields.Bind(NAMED(_characterInformation, _weaponInformation, _spiritInformation, _accessoryInformation,
        _characterEdit, _autoEditWindowSource));
    fields.BindOperations(this, NAMED(&PartyEdit::OnTapBack));
}

} // namespace App
