#pragma once
#include "base/Time.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Until when something can be done.
class CommonInfoTimeLimit final : public QelComponent
{
public:
    bool SetTimeDisp(Time limitTime); // hidden, and false, when there is no limit

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_infoText)); }

    Handle<Label> _infoText;
};

} // namespace App
