#pragma once
#include "battle/BattleNews.hpp"
#include "battle/flow/BattleSettings.hpp"
#include "dialogs/Dialog.hpp"
#include "dialogs/OptionMenuItemFormat.hpp"
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// The menu that holds a fight: how the player wants to go on, or not at all.
class BattlePause final : public Screen
{
public:
    enum class Option // the rows, from above
    {
        Target,
        BossAuto,
        AutoOverDrive,
        SkipOverDrive,
        UseCorrectedMove
    };

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenStarted() override;
    void OnTapBack() override;
    void InitializeOptions() const;
    Routine GiveUp();
    static Reply<Dialog::ButtonType> OpenRetreatDialog();
    void Close();

    Handle<AppButton> _buttonClose, _buttonGiveUp;
    Handle<CaptureScreenButton> _captureScreenButton;
    Handle<CanvasGroup> _captureHideRoot; // isn't on the picture
    std::array<Handle<OptionMenuItemFormat>, 5> _battleOptionMenuItemFormats;
    Time _dateStart; // the server's
    const BattleNews::Hold _hold{BattleNews::Show::Pause};
};

// Opens the windows that come up over a fight.
class BattleWindows final : public QelComponent
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_battlePause)); }
    void WhenCreated() override;
    void OpenPause();

    Ref<const Template> _battlePause;
};

} // namespace App
