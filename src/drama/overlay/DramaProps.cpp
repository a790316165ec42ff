/*
 * Holds up one prop at a time: In hides a different one first, then makes or finds its own and
 * shows it, and Out hides one. Asking for a prop that is already up changes nothing.
 */
#include "drama/overlay/DramaProps.hpp"

namespace App
{

HOVRA_COMPONENT(DramaProps)

Routine DramaProps::SetProps(Ref<const DramaCommandProps> command, bool forceSkip)
{
    using Control = DramaCommandProps::ControlType;
    const Handle<DramaPicture> current = _pictures.Current();
    const float duration = forceSkip ? 0 : _animDuration;
    if (command->Control == Control::Out)
    {
        // A PropsId of 0 means whichever prop is up.
        const auto prop = command->PropsId ? _pictures.Find(command->PropsId) : current;
        if (prop && prop->IsShow())
            co_yield prop->Hide(duration);
    }
    if (command->Control != Control::In)
        co_return;
    if (current && current->Id != command->PropsId)
        co_yield current->Hide(duration);
    const auto prop = _pictures.Make(command->PropsId, Resource, _rootTop);
    if (prop && !prop->IsShow())
        co_yield prop->Show(duration);
    _pictures.Trim();
}

} // namespace App
