#pragma once
#include "audio/option/SoundOptionMenu.hpp"
#include "dialogs/DialogContent.hpp"
#include "dialogs/OptionMenuItemFormat.hpp"
#include "engine/Reply.hpp"
#include "menus/WeaponDismantleOptionMenu.hpp"
#include "records/master/player_names.hpp"
#include "records/user/profile_names.hpp"

#include <array>

namespace App
{

// The player's settings, a page to a tab. Volumes and resets hold at once; everything else does when the player leaves,
// and is then sent to the server.
class OptionMenuDialogContent final : public DialogContent
{
public:
    struct Setting
    {
        enum class Mode
        {
            All,
            Dismantle // only what is taken apart by itself
        };
        Mode OpenMode = Mode::All;
        Callback<void()> OnComplete;
    };

    static Routine Show() { return Show(Setting()); }
    static Routine Show(const Setting& setting);
    void Initialize(const Setting& setting);
    void Setup(Dialog* parentDialog) override;
    void Click(Dialog::ButtonType type) override;

private:
    using Row = Handle<OptionMenuItemFormat>;
    enum Page
    {
        System,
        Sound,
        Drama,
        WeaponDismantle,
        Notification,
        PageCount
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    void ShowPage(bool isOn);

    void SetUpSystemOption();
    void SetUpDramaOption();
    static void SetUpFlag(OptionMenuItemFormat* row, MstOptionFlags flag);

    Routine AskReset(MstMessageTypeEnum question, Callback<void()> reset);
    void ResetSound();
    void ResetDrama();
    void ResetWeaponDismantle() { _weaponDismantleOptionMenu->SetDefault(); }

    Routine Leave();
    Reply<bool> AskReboot();
    void Save();
    Reply<bool> Send(Ref<OptionData> data, Map<int64_t, int64_t> layers); // what is weighed off by itself, too
    bool IsChange(const OptionData& data) const;

    std::array<Handle<AppToggle>, PageCount> _tabs;
    std::array<Handle<SceneObject>, PageCount> _pages;
    Row _spec, _wdBackground;
    std::array<Row, 4> _publicity; // account, hashtags, search by number, number in posts
    Row _textSpeed, _pressFastForward;
    std::array<Row, 3> _notices; // news, stamina, events
    Handle<SoundOptionMenu> _soundOptionMenu;
    Handle<AppButton> _dramaOptionResetButton;
    Handle<WeaponDismantleOptionMenu> _weaponDismantleOptionMenu;
    Handle<SceneObject> _cover; // while the server is asked

    bool _isNewPage = false; // which may have to be explained
    Ref<OptionData> _defaultOptionData; // as the server has it
    Callback<void()> _onComplete;
};

} // namespace App
