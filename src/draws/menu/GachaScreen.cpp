#include "draws/menu/GachaScreen.hpp"

#include "menus/MenuHooks.hpp"

namespace App
{

Handle<GachaScreen> GachaScreen::Top() { return _screens.empty() ? nullptr : _screens.back(); }

void GachaScreen::WhenEnabled()
{
    _screens.push_back(this);
    Screen::WhenEnabled();
}

void GachaScreen::WhenDisabled()
{
    std::erase(_screens, this);
    Screen::WhenDisabled();
}

void GachaScreen::ShowDialog(Ref<Dialog::Setting> setting)
{
    Do({this, [this, setting] { return Ask(setting); }});
}

Routine GachaScreen::Ask(Ref<Dialog::Setting> setting)
{
    _next = {};
    co_yield DialogManager::OpenModal(setting);
    if (const auto next = std::exchange(_next, {}))
        co_yield next();
}

bool GachaScreen::HasGemShop() { return bool(MenuHooks::ShowGemShopDialog); }

void GachaScreen::SetNextGemShopDialog() { SetNext(MenuHooks::ShowGemShopDialog); }

} // namespace App
