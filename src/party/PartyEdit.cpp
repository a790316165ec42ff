#include "party/PartyEdit.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/user/Clone.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/NowLoading.hpp"
#include "hub/event/SeasonChallenges.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "hub/session/TemporaryData.hpp"
#include "net/api/ResCode.hpp"
#include "party/PartyAutoEdit.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"
#include "ui/text/InputFieldValidate.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(PartyEdit)

namespace
{

MstDayOfWeekTypeEnum DayOf(const std::optional<PartyEditQuestInfo>& quest)
{
    const auto battle = quest ? quest->SeasonChallengeBattleSetting : nullptr;
    return battle ? battle->DayOfWeekTypeId : MstDayOfWeekTypeEnum::MONDAY;
}

} // namespace

void PartyEdit::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_memberListPrefab, _weaponInformation, _spiritInformation, _accessoryInformation, _listRoot,
        _okButton, _nextButton, _backButton, _dispChangeButton, _autoEditButton, _autoEditPrefab, _mightText,
        _partyNameField, _partySortButtonList));
    fields.BindOptional(NAMED(_commonMenu, _scrollWidth));
    fields.BindOperations(this, NAMED(&PartyEdit::ClosePartyEdit));
}

void PartyEdit::WhenCreated()
{
    _stateMachine.Register(State::Init, {this, &PartyEdit::UpdateInit});
    _stateMachine.Register(State::Wait, {this, &PartyEdit::UpdateWait});
    _stateMachine.Register(State::Idle, {this, &PartyEdit::UpdateIdle});
    _stateMachine.Register(State::SaveParty, {this, &PartyEdit::UpdateSaveParty});
    _stateMachine.Register(State::ChangeParty, {this, &PartyEdit::UpdateChangeParty});
    _stateMachine.Register(State::ShowDialog, {this, &PartyEdit::UpdateShowDialog});
    _stateMachine.Register(State::CommonMenu, {this, &PartyEdit::UpdateCommonMenu});
    UIUtil::AddListener(_okButton, {this, &PartyEdit::OnTapPartyEditOK});
    UIUtil::AddListener(_nextButton, {this, &PartyEdit::OnTapPartyNext});
    UIUtil::AddListener(_backButton, {this, &PartyEdit::OnTapPartyBack});
    UIUtil::AddListener(_autoEditButton, {this, &PartyEdit::OnAutoEdit});
    UIUtil::AddListener(_dispChangeButton, {this, &PartyEdit::OnTapDispChange});
}

void PartyEdit::WhenEnabled() { _backKey.Push(this, {this, &PartyEdit::ClosePartyEdit}); }

// ---- setting up

void PartyEdit::Initialize(const Handle<SceneObject>& parent, const Setting& setting)
{
    _parent = parent;
    _setting = setting;
    _saveParties.clear();
    _saveCurrentParty = nullptr;
    _currentPartyNo = GetCurrentPartyNo();
    UIUtil::InitInputFieldValidate(_partyNameField, _partyNameField->CharacterLimit, true)->OnEndEdit = {
        this, &PartyEdit::OnEndPartyName};
    _partyNameField->Interactable = GetMode() == Mode::Edit;
    _partySortButtonList->OnTapPartyButton = {this, &PartyEdit::OnTapPartyButton};
    UIUtil::SetDisplay(_partySortButtonList, IsPartyEditMode(GetMode()));
    if (_isInit)
        return _stateMachine.Next(State::Idle);

    const auto store = Hub<PartyStore>();
    for (const auto& party : GetMode() == Mode::EditFiveMain ? store->SeasonChallengePartys() : store->Partys())
        _localParties.push_back(Clone(party));
    _isInit = true;
}

int32_t PartyEdit::PartyNoMin() const
{
    return GetMode() == Mode::EditFiveMain ? SeasonChallenges::SeasonChallengePartyNo(MstDayOfWeekTypeEnum::MONDAY) : 1;
}

int32_t PartyEdit::PartyNoMax() const
{
    return GetMode() == Mode::EditFiveMain ? SeasonChallenges::SeasonChallengePartyNo(MstDayOfWeekTypeEnum::SUNDAY)
                                           : PartyStore::GetPartyMaxNum();
}

int32_t PartyEdit::GetCurrentPartyNo() const
{
    return GetMode() == Mode::EditFiveMain
        ? SeasonChallenges::GetCurrentSeasonChallengePartyNo(DayOf(_setting.QuestInfo))
        : PartyStore::GetCurrentPartyNo();
}

void PartyEdit::SetCurrentPartyNo(int32_t partyNo)
{
    if (GetMode() == Mode::EditFiveMain)
        Hub<TemporaryData>()->ClientTemporaryData.CurrentSeasonChallengePartyNo = partyNo;
    else
        PartyStore::SetCurrentPartyNo(partyNo);
}

Routine PartyEdit::UpdateInit()
{
    while (!_isInit)
        co_yield Frame{};
    for (size_t i = 0; i < ListNum; ++i)
    {
        const int steps = int(i) - 1; // the middle one is in sight
        const size_t slot = (_currentListIndex + i + ListNum - 1) % ListNum;
        if (steps != 0 && !IsPartyEditMode(GetMode()))
            continue;
        if (!_partyMemberList[slot])
            _partyMemberList[slot] = Instantiate<PartyMemberList>(_memberListPrefab, _listRoot);
        FillRow(slot, Neighbour(steps));
        _partyMemberList[slot]->SetPosition(float(steps) * _scrollWidth, false);
    }
    GetCurrentMemberList()->PlayInAnimation();
    SetUpCommonMenu();
    SetDispStatusType(_dispStatusType != DispStatusType::Max ? _dispStatusType
            : GetMode() == Mode::Dungeon                     ? DispStatusType::Hp
                                                             : DispStatusType::Level);
    _stateMachine.Next(State::Wait);
}

Routine PartyEdit::UpdateWait()
{
    UpdateDispData();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    while (!IsAllMemberListReady())
        co_yield Frame{};
    _stateMachine.Next(State::Idle);
}

Routine PartyEdit::UpdateIdle()
{
    UpdateDispData();
    return {};
}

void PartyEdit::FillRow(size_t slot, int32_t partyNo)
{
    const Handle<PartyMemberList> row = _partyMemberList[slot];
    row->OnSelectSpiritItem = {this, &PartyEdit::OnSelectSpiritItem};
    row->OnPressSpiritItem = {this, [this](SpiritMemberItem* slot) { OpenSpiritInfo(slot->GetSpiritData()); }};
    row->Initialize({.Parent = GetSceneObject(),
        .PartyNo = partyNo,
        .PartyData = GetLocalPartyData(partyNo),
        .ClientPartyData = _setting.ClientPartyData,
        .Mode = GetMode(),
        .ParamType = _setting.ParamType,
        .ExtraUnit = _setting.ExtraUnit,
        .QuestInfo = _setting.QuestInfo,
        .DispStatusType = _dispStatusType == DispStatusType::Max ? DispStatusType::Level : _dispStatusType});
}

bool PartyEdit::IsAllMemberListReady() const
{
    return std::ranges::all_of(_partyMemberList, [](const auto& row) { return !row || row->IsReady(); });
}

// ---- the parties

PartyEdit::Parties PartyEdit::GetValidPartyDatas() const
{
    Parties valid;
    for (const auto& party : _localParties)
        if (party->PartyNo >= PartyNoMin() && party->PartyNo <= PartyNoMax())
            valid.push_back(party);
    return valid;
}

Ref<PartyData> PartyEdit::GetLocalPartyData(int64_t partyNo) const
{
    const auto found =
        std::ranges::find_if(_localParties, [partyNo](const auto& party) { return party->PartyNo == partyNo; });
    return found == _localParties.end() ? nullptr : *found;
}

int32_t PartyEdit::Neighbour(int32_t steps) const
{
    const int32_t count = PartyNoMax() - PartyNoMin() + 1;
    return (_currentPartyNo - PartyNoMin() + steps + count) % count + PartyNoMin();
}

void PartyEdit::Turn(bool isForward)
{
    if (!IsIdle() || !IsAllMemberListReady() || !IsPartyEditMode(GetMode()))
        return;
    _isForward = isForward;
    _endState = State::ChangeParty;
    _nextState = State::Idle;
    _stateMachine.Next(_saveParties.empty() ? State::ChangeParty : State::SaveParty);
}

Routine PartyEdit::UpdateChangeParty()
{
    const int step = _isForward ? 1 : -1;
    const auto slotAt = [this](int steps) { return size_t(int(_currentListIndex) + steps + int(ListNum)) % ListNum; };
    ClearSelectItem();
    const size_t leaving = _currentListIndex, coming = slotAt(step), recycled = slotAt(-step);
    _currentPartyNo = Neighbour(step);
    _currentListIndex = coming;
    _partyMemberList[leaving]->SetPosition(float(-step) * _scrollWidth, true);
    _partyMemberList[coming]->SetPosition(0, true);
    _partyMemberList[recycled]->SetPosition(float(step) * _scrollWidth, false);
    FillRow(recycled, Neighbour(step));
    while (!IsAllMemberListReady())
        co_yield Frame{};
    _stateMachine.Next(State::Idle);
}

void PartyEdit::OnTapPartyButton(const Ref<PartyData>& party)
{
    if (!IsIdle() || !party || party->PartyNo == _currentPartyNo || !_saveParties.empty())
        return;
    _currentPartyNo = int32_t(party->PartyNo);
    _stateMachine.Next(State::Init);
}

// ---- what is shown

void PartyEdit::UpdateDispData()
{
    const auto party = GetCurrentLocalPartyData();
    _partyNameField->SetText(party ? party->PartyName : Text(), false);
    UpdateDispMight();
    const bool canEdit = IsPartyEditMode(GetMode());
    for (AppButton* button : {_okButton, _nextButton, _backButton, _autoEditButton})
        UIUtil::SetDisplay(button, canEdit);
    UIUtil::SetButtonInteractable(_okButton, CheckSaveParty() || CheckCurrentParty());
    _partySortButtonList->Initialize(GetValidPartyDatas(), _currentPartyNo);
}

void PartyEdit::UpdateDispMight()
{
    const auto setting = _setting.QuestInfo ? _setting.QuestInfo->CreateMightSetting() : std::nullopt;
    const auto might = Hub<ClientParties>()->GetPartyMight(
        GetCurrentLocalPartyData(), setting ? &*setting : nullptr, GetMode() == Mode::EditFiveMain);
    UIUtil::SetText(_mightText, StringExtensions::WithComma(might.Might));
}

void PartyEdit::OnTapDispChange()
{
    if (IsIdle())
        SetDispStatusType(DispStatusType((int(_dispStatusType) + 1) % int(DispStatusType::Max)));
}

void PartyEdit::SetDispStatusType(DispStatusType type)
{
    _dispStatusType = type;
    for (const auto& row : _partyMemberList)
        if (row)
            row->SetDispStatusType(type);
}

void PartyEdit::UpdateAllPartyMemberList()
{
    UpdateLocalParty();
    for (size_t slot = 0; slot < ListNum; ++slot)
        if (_partyMemberList[slot] && _partyMemberList[slot]->GetPartyData())
            FillRow(slot, int32_t(_partyMemberList[slot]->GetPartyData()->PartyNo));
}

// ---- other screens

void PartyEdit::SetUpCommonMenu()
{
    UIUtil::SetDisplay(_commonMenu, IsPartyEditMode(GetMode()));
    if (_commonMenu && IsPartyEditMode(GetMode()))
        _commonMenu->Initialize({.OpenCommonMenu = {this, &PartyEdit::OpenCommonMenu},
            .CloseCommonMenu = {this, [this] { _commonMenu->Hide(); }},
            .OnTranslation = {this, [this](SceneDefine::StaticScene scene) { AskToLeave(scene); }}});
}

void PartyEdit::OpenCommonMenu()
{
    if (!IsIdle())
        return;
    _commonMenu->Show();
    _stateMachine.Next(State::CommonMenu);
}

Routine PartyEdit::UpdateCommonMenu()
{
    while (!_commonMenu->IsClose())
        co_yield Frame{};
    _stateMachine.Next(State::Idle);
}

void PartyEdit::ShowDialog(const Ref<Dialog::Setting>& dialog)
{
    if (_dialogSetting)
        return;
    _dialogSetting = dialog;
    _stateMachine.Next(State::ShowDialog);
}

Routine PartyEdit::UpdateShowDialog()
{
    co_yield DialogManager::OpenModal(_dialogSetting);
    _dialogSetting = nullptr;
    _stateMachine.Next(_nextState);
}

void PartyEdit::Leave(std::optional<SceneDefine::StaticScene> scene)
{
    _nextState = State::Translate;
    _stateMachine.Next(State::Translate);
    if (scene)
        return Screen::GoTo(*scene);
    OnClose(_saveCurrentParty, _saveCurrentParty ? GetCurrentMemberList()->GetClientPartyData() : nullptr);
    if (_parent)
        _parent->Send(&IEventSystemPartyEditSequence::ClosePartyEdit);
}

void PartyEdit::AskToLeave(std::optional<SceneDefine::StaticScene> scene)
{
    if (!IsPartyEditMode(GetMode()) || (!CheckSaveParty() && !CheckCurrentParty()))
        return Leave(scene);
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(MstMessageTypeEnum::TitleCaution);
    dialog->Message = Message::Get(MstMessageTypeEnum::MsgNoSaveCaution);
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    dialog->SetButtonText(Dialog::ButtonType::No, MstMessageTypeEnum::Cancel);
    _nextState = _stateMachine.Current();
    dialog->OnClick = {this, [this, scene](Dialog::ButtonType type)
        {
            if (type == Dialog::ButtonType::Yes)
                Leave(scene);
        }};
    ShowDialog(dialog);
}

void PartyEdit::ClosePartyEdit()
{
    if (IsIdle())
        AskToLeave({});
}

} // namespace App
