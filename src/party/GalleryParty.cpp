/*
 * Puts party widgets on one screen and opens the party windows on a tap, filled from the player's
 * records and the master data. WhenEnabled fills the parts that stay in view; the bound operations
 * then open a window or step the list on. The auto-edit window is answered through SetAutoEdit and
 * CloseAutoEditWindow, which act on the handle that Open stored last. The party editors are
 * destroyed through their OnClose, the level-up show by the routine that plays it.
 */
#include "core/Message.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/party/ClientParties.hpp"
#include "hub/party/PartyStore.hpp"
#include "kit/levelup/CommonLevelUp.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "party/AttributeCorrelationDiagram.hpp"
#include "party/AutoEditWindow.hpp"
#include "party/EquipCheckDialogContent.hpp"
#include "party/PartyEdit.hpp"
#include "party/rows/PartyEditSpiritInfo.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"
#include "records/master/wall_defense.hpp"
#include "records/user/chara.hpp"
#include "records/user/gear.hpp"

namespace App
{

// What the screens about a party show and ask, in the scene with every widget. It needs a player's things, so a login.
class GalleryParty final : public QelComponent, public IEventSystemAutoEdit, public IEventSystemItemListBox
{
private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_diagram, _spiritInfo, _autoEditWindow, _answer, _list, _type));
        fields.BindOperations(this,
            NAMED(&GalleryParty::OnTapParty, &GalleryParty::OnTapMember, &GalleryParty::OnTapSpirit,
                &GalleryParty::OnTapType, &GalleryParty::OnTapGuest, &GalleryParty::OnTapRun, &GalleryParty::OnTapWall,
                &GalleryParty::OnTapFive, &GalleryParty::OnTapLevel));
    }
    void WhenEnabled() override
    {
        _diagram->Initialize(nullptr);
        _spiritInfo->Initialize(nullptr);
        ShowList();
    }

    void OnTapType() // the next one
    {
        // Counting up works only while the enum's values follow each other without gaps; after
        // SetMagicStoneWeapon it goes back to Item.
        _shown = _shown == ItemListBox::Type::SetMagicStoneWeapon ? ItemListBox::Type::Item
                                                                  : ItemListBox::Type(int(_shown) + 1);
        ShowList();
    }
    void ShowList()
    {
        const UserData& user = Hub()->User();
        // An empty collection gives null, as front() on it would be undefined.
        const auto first = [](const auto& records) { return records.empty() ? nullptr : records.front(); };
        // Looks for a weapon with at least one magic stone slot; if there is none, the list gets
        // null for its weapon.
        const auto stoneSlots = std::ranges::find_if(
            user.Weapons, [](const auto& weapon) { return GetMagicStoneSlotNum(weapon, Master()) > 0; });
        _type->Text = std::to_string(int(_shown));
        _list->Initialize(GetSceneObject(),
            {.Type = _shown,
                .Chara = first(user.Charas),
                .Style = first(user.PlayerStyles),
                .Weapon = stoneSlots == user.Weapons.end() ? nullptr : *stoneSlots,
                .Party = Hub<PartyStore>()->GetCurrentPartyData()});
    }
    bool OnTapSortFilter() override { return true; }

    void OnTapParty() { Open(AutoEditWindow::InitType::WallDefensePartyEdit); }
    void OnTapMember() { Open(AutoEditWindow::InitType::CharacterEdit); }
    void Open(AutoEditWindow::InitType type)
    {
        const auto window = Instantiate<AutoEditWindow>(_autoEditWindow, GetSceneObject());
        window->Initialize(GetSceneObject(), type, nullptr, 0);
        window->BringIn();
        // Kept for the two callbacks below, which dismiss the window through it.
        _window = window;
    }
    void SetAutoEdit(const AutoEditParam& param) override
    {
        // Shows only how many were chosen: two attributions and three edit modes give "2 / 3".
        _answer->Text = std::to_string(param.Attributions.size()) + " / " + std::to_string(param.EditModes.size());
        _window->Dismiss(true);
    }
    void CloseAutoEditWindow() override { _window->Dismiss(true); }

    void OnTapSpirit()
    {
        const UserData& user = Hub()->User();
        // front() and back() below need at least one element each.
        if (user.Spirits.empty() || user.PlayerStyles.empty())
            return;
        // Builds the dialog directly, not through Ask, so it appears even if nobody holds the
        // spirit. The answer isn't used.
        const auto dialog =
            MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::TitleCaution), "crew/EquipCheckDialogContent");
        dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
        // EquipStyleId is left at 0, so the party counts as the present holder and a member as the
        // next, which leads to the party-to-character message. With both party numbers 0, the two
        // party name labels stay blank.
        dialog->InitializeContent<EquipCheckDialogContent>(
            EquipCheckDialogContent::Setting{.TargetItemType = EquipCheckDialogContent::TargetItemType::Spirit,
                .TargeItemtIdx = user.Spirits.front()->UniqueIdx,
                .NextStyleId = user.PlayerStyles.back()->StyleId});
        Run(DialogManager::OpenModal(dialog));
    }

    // ---- parties of every kind, and what a fight may bring them

    static Ref<ClientPartyUnitData> MakeGuest()
    {
        const auto guest = Hub<ClientParties>()->CreateDummyClientPartyUnitData(
            MstPartyUnitPositionEnum::Extra, Hub()->User().PlayerStyles.back()->StyleId, 0);
        // One above the player's own number, so the guest carries a different user's.
        guest->UserId = Hub()->GetUserId() + 1;
        return guest;
    }
    template <class Row>
    static Ref<const Row> GetFirst()
    {
        // Takes the first row whose Id is above 0, whichever event it belongs to.
        return Master().Get<Row>().Find([](const Row& row) { return row.Id > 0; });
    }
    void OnTapGuest() { OpenPartys("party/PartyEdit", {.ExtraUnit = MakeGuest()}); }
    void OnTapRun()
    {
        const auto party = Hub<ClientParties>()->GetClientPartyData();
        // The same record goes into the party and, below, into ExtraUnit, so both speak of one
        // guest and not of two that merely look alike.
        party->Units[MstPartyUnitPositionEnum::Extra] = MakeGuest();
        OpenPartys("party/PartyEdit",
            {.Mode = PartyEditMode::Dungeon,
                .ClientParty = party,
                .ExtraUnit = party->Units[MstPartyUnitPositionEnum::Extra]});
    }
    void OnTapWall()
    {
        OpenPartys("party/PartyEditWallDefense",
            {.QuestInfo = MakeRef<PartyEditQuestInfo>(PartyEditQuestInfo{
                 .EventType = MstEventTypeEnum::WallDefense, .WallDefenseRecord = GetFirst<MstWdRecord>()})});
    }
    void OnTapFive()
    {
        OpenPartys("party/PartyFiveEdit",
            {.Mode = PartyEditMode::EditFiveMain,
                .QuestInfo =
                    MakeRef<PartyEditQuestInfo>(PartyEditQuestInfo{.EventType = MstEventTypeEnum::SeasonChallenge,
                        .SeasonChallengeRecord = GetFirst<MstSeasonChallengeRecord>()})});
    }
    void OpenPartys(const char* source, PartyEdit::Setting setting)
    {
        const auto edit = Instantiate<PartyEdit>(Template::Find(source));
        // Set before Initialize, so the editor can't close without it. The lambda keeps its own
        // handle to the editor and ignores both parties, so nothing is done with the outcome here.
        edit->OnClose = {
            edit, [edit](const Ref<PartyData>&, const Ref<ClientPartyData>&) { edit->GetSceneObject()->Destroy(); }};
        edit->Initialize(std::move(setting));
    }

    void OnTapLevel()
    {
        using enum MstPartyUnitPositionEnum;
        const UserData& user = Hub()->User();
        if (user.Spirits.empty())
            return;
        CommonLevelUpData data;
        // The levels are fixed figures, not the player's: the member goes from 9 to 11 and the
        // spirit from 19 to 21.
        data.UnitDatas[Main1] = {.StyleId = user.PlayerStyles.front()->StyleId,
            .BeforeLv = 9,
            .AfterLv = 11,
            .InitRarity = 3,
            .SpiritId = user.Spirits.front()->SpiritId,
            .SpiritBeforeLv = 19,
            .SpiritAfterLv = 21};
        // The last spirit, while the member has the first; with a single spirit both are the same
        // one.
        data.ProtectionSpiritData =
            CommonLevelUpUnitData{.SpiritId = user.Spirits.back()->SpiritId, .SpiritBeforeLv = 2, .SpiritAfterLv = 3};
        Run(PlayLevelUp(std::move(data)));
    }
    // Takes the data by value, since the routine goes on over several frames, when the local of
    // OnTapLevel is long gone.
    Routine PlayLevelUp(CommonLevelUpData data)
    {
        const auto levelUp = Instantiate<CommonLevelUp>(Template::Find("kit/CommonLevelUp"));
        // Waits until the show is over; destroying the object sooner would cut it off.
        co_yield levelUp->Play(std::move(data));
        levelUp->GetSceneObject()->Destroy();
    }

    Handle<AttributeCorrelationDiagram> _diagram;
    Handle<PartyEditSpiritInfo> _spiritInfo;
    Ref<const Template> _autoEditWindow;
    Handle<Label> _answer;
    // The auto-edit window opened last; opening another replaces this handle.
    Handle<AutoEditWindow> _window;
    Handle<ItemListBox> _list;
    Handle<Label> _type;
    ItemListBox::Type _shown = ItemListBox::Type::EquipWeapon;
};

HOVRA_COMPONENT(GalleryParty)

} // namespace App
