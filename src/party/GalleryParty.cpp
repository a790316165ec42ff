#include "core/Message.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/HubBase.hpp"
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

// What the screens about a party ask, in the scene that shows every widget. It needs a player's things, so a login.
class GalleryParty final : public QelComponent, public IEventSystemAutoEdit
{
private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_diagram, _spiritInfo, _autoEditWindow, _answer));
        fields.BindOperations(
            this, NAMED(&GalleryParty::OnTapParty, &GalleryParty::OnTapMember, &GalleryParty::OnTapSpirit));
    }
    void WhenEnabled() override
    {
        _diagram->Initialize(nullptr);
        _spiritInfo->Initialize(nullptr);
    }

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
};

HOVRA_COMPONENT(GalleryParty)

} // namespace App
