#include "drama/destiny/DestinyChoiceMonologueTextControl.hpp"

#include "drama/player/DramaManager.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceMonologueTextControl)

void DestinyChoiceMonologueTextControl::Initialize()
{
    StopRoutines();
    SetMessageToUI("");
    _resolver = {};
    if (const auto story = DramaManager::Instance())
        _resolver.SetHeroName(story->GetHeroName());
}

void DestinyChoiceMonologueTextControl::StartMessage(const std::string& message, const Callback<void()>& callback)
{
    constexpr float dashSpace = -0.06f; // sizes
    _resolver.SetMessage(message, false, dashSpace);
    Run(Write(callback));
}

Routine DestinyChoiceMonologueTextControl::Write(Callback<void()> callback)
{
    if (_interval > 0)
        for (const std::string& step : _resolver.ReadMessage())
        {
            SetMessageToUI(step);
            co_yield Seconds{_interval};
        }
    SetMessageToUI(_resolver.Message());
    callback();
}

} // namespace App
