/*
 * Shows one of two buttons for the way that auto takes and remembers which. A touch only calls
 * back; the listener decides whether to flip the choice with ChangeMode, so a refused touch leaves
 * the display alone.
 */
#include "dungeon/hud/DungeonAutoSubButton.hpp"

#include "core/Message.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DungeonAutoSubButton)

void DungeonAutoSubButton::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_btnExit, _btnSearch));
    fields.BindOptional(NAMED(_textExit, _textSearch));
}

void DungeonAutoSubButton::WhenCreated()
{
    UIUtil::AddListener(_btnExit, {this, [this] { OnPointerDownExit(); }});
    UIUtil::AddListener(_btnSearch, {this, [this] { OnPointerDownSearch(); }});
    UIUtil::SetText(_textExit, Message::Get(MstMessageTypeEnum::DungeonAutoRunTypeExit));
    UIUtil::SetText(_textSearch, Message::Get(MstMessageTypeEnum::DungeonAutoRunTypeSearch));
    SwitchButtonDisplay();
}

void DungeonAutoSubButton::SwitchButtonDisplay()
{
    UIUtil::SetDisplay(_btnSearch, _mode == Mode::Search);
    UIUtil::SetDisplay(_btnExit, _mode == Mode::Exit);
}

void DungeonAutoSubButton::Setup(DungeonAutoMode mode)
{
    // None means that auto is off, not that no way is chosen: the last one stays, Search at first.
    // GetAutoMode can thus give a real way whenever auto is turned on.
    if (mode != DungeonAutoMode::None)
        _mode = mode == DungeonAutoMode::Exit ? Mode::Exit : Mode::Search;
    SwitchButtonDisplay();
}

void DungeonAutoSubButton::ChangeMode()
{
    _mode = _mode == Mode::Exit ? Mode::Search : Mode::Exit;
    SwitchButtonDisplay();
}

void DungeonAutoSubButton::SetButtonEnable(bool isEnabled)
{
    _btnExit->SetEnabled(isEnabled);
    _btnSearch->SetEnabled(isEnabled);
}

} // namespace App
