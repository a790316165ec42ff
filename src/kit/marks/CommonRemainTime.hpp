#pragma once
#include "base/Time.hpp"
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// How long something is still open: templates/ui/RemainTime.json.
class CommonRemainTime final : public QelComponent
{
public:
    void SetTime(Time now, Time end); // hidden afterwards
    static std::string GetCount(Span left); // in the largest unit that fits; never rounded up

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_textRemainTime, _root)); }

    Handle<Label> _textRemainTime;
    Handle<SceneObject> _root;
};

} // namespace App
