/*
 * Holds the steps that the level-up panels share: filling in levels and risen values, waiting for
 * the picture, waiting for a tap and leaving. The derived Play routines put them in order, and
 * must start a load through _loadInfo before they call WaitForPicture.
 */
#include "kit/levelup/LevelUpPanel.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

void LevelUpPanel::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(
        _simpleAnimation, _imageChara, _textLevelBefore, _textLevelAfter, _layoutGroup, _paramListItem, _tapScreen));
}

void LevelUpPanel::ShowLevels(int32_t before, int32_t after)
{
    UIUtil::SetText(_textLevelBefore, "Lv." + std::to_string(before));
    UIUtil::SetText(_textLevelAfter, "Lv." + std::to_string(after));
}

void LevelUpPanel::ShowRisenValues(const std::vector<RisenValue>& values)
{
    _items.Show(_paramListItem, _layoutGroup, values,
        [](CommonLevelUpParamListItem* row, const RisenValue& value) { row->Initialize(value); });
}

Routine LevelUpPanel::WaitForPicture()
{
    // Without a load state there is nothing to wait for, and the routine ends at once.
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
}

Routine LevelUpPanel::WaitForTap()
{
    const auto tap = Instantiate<TapScreen>(_tapScreen, GetSceneObject());
    tap->Show();
    co_yield tap->WaitForTap();
    // The tap screen may have been destroyed during the wait, so the handle is tested again before
    // use.
    if (tap)
        tap->Dismiss(true);
}

Routine LevelUpPanel::Leave(Callback<void()> onLeave)
{
    // Called before "Out" is played, so that whatever the caller starts runs alongside it and not
    // after it.
    onLeave();
    co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Out");
    // Switched off at the end, so the panel is out of sight until the next Play shows it again.
    GetSceneObject()->SetActive(false);
}

} // namespace App
