/*
 * Reveals a message step by step on a set of labels and then calls back. Initialize must precede
 * StartMessage, as it ends a running write and gives a fresh resolver the hero's name.
 */
#include "drama/destiny/DestinyChoiceMonologueTextControl.hpp"

#include "drama/player/DramaManager.hpp"
#include "ui/QelUIRubyText.hpp"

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

// The callback is taken by value because the coroutine outlives the call that passed it.
Routine DestinyChoiceMonologueTextControl::Write(Callback<void()> callback)
{
    // The full text is set at once; the steps below change just how much of it is seen.
    SetMessageToUI(_resolver.Message());
    if (_interval > 0)
        for (const std::string& step : _resolver.ReadMessage())
        {
            for (Label* label : _messages)
                QelUIRubyText::ShowBeginning(label, step);
            co_yield Seconds{_interval};
        }
    for (Label* label : _messages)
        label->VisibleCharacters = -1;
    callback();
}

} // namespace App
