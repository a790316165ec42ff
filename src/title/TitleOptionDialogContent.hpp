#pragma once
#include "core/StateMachine.hpp"
#include "dialogs/Dialog.hpp"
#include "dialogs/OptionMenuItemFormat.hpp"
#include "records/user/profile.hpp"

namespace App
{

// How fine the pictures are, before anybody has logged in. It tells a changed choice once, when its dialog is closed.
class TitleOptionDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    struct Setting
    {
        OptionData::Graphic StartGraphicSpec = OptionData::Graphic::Medium;
        Callback<void(OptionData::Graphic)> OnDecideGraphicSpec;
    };

    void Initialize(const Setting& setting);

    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType) override { _closeRequest = true; }
    void Close(Dialog::ButtonType) override { _closeRequest = true; }

private:
    enum class State
    {
        Init,
        Wait,
        Idle,
        Finish
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_itemFormat)); }
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }
    Routine UpdateWait();
    Routine UpdateIdle();
    Routine UpdateFinish();

    Handle<OptionMenuItemFormat> _itemFormat;
    Handle<Dialog> _parentDialog;
    StateMachine<State> _stateMachine{State::Init};
    bool _closeRequest = false;
};

} // namespace App
