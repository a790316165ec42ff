#pragma once
#include "dialogs/DialogManager.hpp"
#include "dialogs/Screen.hpp"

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
    static bool HasGemShop();

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    Routine Ask(Ref<Dialog::Setting> setting);

    static inline std::vector<Handle<GachaScreen>> _screens; // the newest one last
    Callback<Routine()> _next;
};

} // namespace App
