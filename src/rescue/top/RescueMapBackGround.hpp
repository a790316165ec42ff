#pragma once
#include "assets/LoadState.hpp"
#include "core/QelComponent.hpp"
#include "engine/Template.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "records/master/rescue_names.hpp"

namespace App
{

// The picture of a layer, which is pulled sideways, with arrows where there is more of it. Floors are placed from its
// middle.
class RescueMapBackGround final : public QelComponent
{
public:
    Routine CreateObject(Ref<const MstRescueLayerRecord> layer, float focusX); // and that floor is in view

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_scrollRect, _content, _rootBackGround, _objArrowLeft, _objArrowRight));
    }
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override;
    void Release();
    void SetFocus(float x);

    Handle<ScrollRect> _scrollRect;
    Handle<SceneObject> _content, _rootBackGround, _objArrowLeft, _objArrowRight;
    Ref<LoadState<Template>> _loader;
    Handle<SceneObject> _objBackGround;
};

} // namespace App
