#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Moves a living person so that their eyes are where others look. Clips say whether and how far.
class SpineCharaEyeLineOffset final : public QelComponent
{
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_enableOffset, _offset)); }
    void WhenStarted() override { Apply(); }
    void WhenFieldsChanged() override { Apply(); }
    void Apply() // on top of where a clip has just put the person
    {
        Vector2& place = GetRect()->AnchoredPosition;
        place = _enableOffset ? place + _offset : Vector2();
    }

    bool _enableOffset = false;
    Vector2 _offset;
};

HOVRA_COMPONENT(SpineCharaEyeLineOffset)

} // namespace App
