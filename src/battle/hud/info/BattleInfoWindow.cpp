/*
 * Shows a small and a large line of text when the battle news brings them, and hides them on the
 * closing news or after two seconds. A further message replaces the present one and starts the
 * time anew.
 */
#include "battle/hud/info/BattleInfoWindow.hpp"

#include "base/Enum.hpp"
#include "engine/Clock.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BattleInfoWindow)

void BattleInfoWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _textSmall, _textLarge, _colorContainer, _imageLine));
}

void BattleInfoWindow::WhenCreated()
{
    Close();
    BattleNews::OnInfo.Add({this, &BattleInfoWindow::Open});
    BattleNews::OnInfoClosed.Add({this, &BattleInfoWindow::Close});
}

void BattleInfoWindow::Open(const std::string& small, const std::string& large, ColorType colorType)
{
    constexpr float Shown = 2;
    UIUtil::SetText(_textSmall, small);
    UIUtil::SetText(_textLarge, large);
    UIUtil::SetDisplay(_textSmall, !small.empty());
    UIUtil::SetDisplay(_textLarge, !large.empty());
    UIUtil::SetDisplay(_imageLine, !small.empty() && !large.empty());
    if (!large.empty())
        _textLarge->Tint = _colorContainer->GetColor(NameOf(colorType));
    UIUtil::SetDisplay(_root, true);
    _seconds = Shown;
}

void BattleInfoWindow::Close() { UIUtil::SetDisplay(_root, false); }

void BattleInfoWindow::EachFrame()
{
    // Testing for time left first makes the timeout close the window once for a message, not again
    // on every later frame.
    if (_seconds > 0 && (_seconds -= Clock::RealDeltaTime()) <= 0)
        Close();
}

} // namespace App
