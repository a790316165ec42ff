#include "core/Message.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/party/PartyStore.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "party/AttributeCorrelationDiagram.hpp"
#include "party/AutoEditWindow.hpp"
#include "party/EquipCheckDialogContent.hpp"
#include "party/rows/PartyEditSpiritInfo.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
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
                &GalleryParty::OnTapType));
    }
    void WhenEnabled() override
    {
        _diagram->Initialize(nullptr);
        _spiritInfo->Initialize(nullptr);
        ShowList();
    }

    void OnTapType() // the next one
    {
        _shown = _shown == ItemListBox::Type::SetMagicStoneWeapon ? ItemListBox::Type::Item
                                                                  : ItemListBox::Type(int(_shown) + 1);
        ShowList();
    }
    void ShowList()
    {
        const UserData& user = Hub()->User();
        const auto first = [](const auto& records) { return records.empty() ? nullptr : records.front(); };
        const auto stoneSlots = std::ranges::find_if(user.Weapons,
            [](const auto& weapon) { return GetMagicStoneSlotNum(weapon, MasterdataAccessor::Instance()) > 0; });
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
        _window = window;
    }
    void SetAutoEdit(const AutoEditParam& param) override
    {
        _answer->Text = std::to_string(param.Attributions.size()) + " / " + std::to_string(param.EditModes.size());
        _window->Dismiss(true);
    }
    void CloseAutoEditWindow() override { _window->Dismiss(true); }

    void OnTapSpirit()
    {
        const UserData& user = Hub()->User();
        if (user.Spirits.empty() || user.PlayerStyles.empty())
            return;
        const auto dialog =
            MakeRef<Dialog::Setting>(Message::Get(MstMessageTypeEnum::TitleCaution), "crew/EquipCheckDialogContent");
        dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
        dialog->InitializeContent<EquipCheckDialogContent>(
            EquipCheckDialogContent::Setting{.TargetItemType = EquipCheckDialogContent::TargetItemType::Spirit,
                .TargeItemtIdx = user.Spirits.front()->UniqueIdx,
                .NextStyleId = user.PlayerStyles.back()->StyleId});
        Run(DialogManager::OpenModal(dialog));
    }

    Handle<AttributeCorrelationDiagram> _diagram;
    Handle<PartyEditSpiritInfo> _spiritInfo;
    Ref<const Template> _autoEditWindow;
    Handle<Label> _answer;
    Handle<AutoEditWindow> _window;
    Handle<ItemListBox> _list;
    Handle<Label> _type;
    ItemListBox::Type _shown = ItemListBox::Type::EquipWeapon;
};

HOVRA_COMPONENT(GalleryParty)

} // namespace App
