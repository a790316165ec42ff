/*
 * Turns a status into arrow objects, of which at most one is on at a time.
 */
#include "kit/icons/StatusArrows.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

void StatusArrows::Bind(SceneFields& fields)
{
    fields.BindOptional(NAMED(_statusRoot, _statusUp01, _statusUp02, _statusDown01, _statusDown02));
}

void StatusArrows::Show(StatusType type) const
{
    // Each object is set on every call, so nothing stays from the status before: Up02 turns on the
    // root and _statusUp02 and turns the other three off.
    UIUtil::SetDisplay(_statusRoot, type != StatusType::None);
    UIUtil::SetDisplay(_statusUp01, type == StatusType::Up01);
    UIUtil::SetDisplay(_statusUp02, type == StatusType::Up02);
    UIUtil::SetDisplay(_statusDown01, type == StatusType::Down01);
    UIUtil::SetDisplay(_statusDown02, type == StatusType::Down02);
}

} // namespace App
