#pragma once
#include "dialogs/DialogManager.hpp"
#include "dialogs/Screen.hpp"
#include "draws/GachaManager.hpp"

namespace App
{

// A screen on which something can be drawn: it asks first, and does what the answer says once the question is gone.
//   GachaScreen::Top()->ShowDialog(question);
class GachaScreen : public Screen
{
public:
    static Handle<GachaScreen> Top(); // the one that takes input

    void ShowDialog(Ref<Dialog::Setting> setting); // unless it is busy
    void SetNext(Callback<Routine()> next) { _next = std::move(next); } // for the buttons of that dialog
    void SetNextGemShopDialog();

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

    // Draws, and says what is to be shown; tells the player when the server refuses.
    Reply<Ref<GachaManager::OpenSetting>> SendGacha(Ref<const MstGachaSetRecord> set);
    Routine TellRefusal(int32_t resCode);
    static MstGachaDisplayTypeEnum GetDisplayType(int64_t gachaId);

private:
    Routine Ask(Ref<Dialog::Setting> setting);

    static inline std::vector<Handle<GachaScreen>> _screens; // the newest one last
    Callback<Routine()> _next;
};

} // namespace App
