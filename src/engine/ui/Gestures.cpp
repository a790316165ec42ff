#include "engine/ui/Gestures.hpp"

#include "engine/Clock.hpp"
#include "engine/Scene.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/Strokes.hpp"

#include <algorithm>

namespace Engine
{

HOVRA_COMPONENT(Gestures)

bool Strokes::AreHeard()
{
    const auto hears = [](const SceneObject* root)
    {
        return std::ranges::any_of(root->GetAllInChildren<Gestures>(),
            [](const Gestures* one) { return one->IsActiveAndEnabled() && !one->OnSwipe.IsEmpty(); });
    };
    return Gestures::AreOn
        && std::ranges::any_of(
            Scene::All(), [&](const auto& scene) { return std::ranges::any_of(scene->Roots(), hears); });
}

void Gestures::EachFrame()
{
    if (!AreOn)
    {
        _strokes.clear();
        _apart = 0;
        return;
    }
    const auto touches = Pointer::Touches; // a handler may change the scene, not the fingers
    const bool isAlone = touches.size() < 2;
    const float apart = touches.size() == 2 ? (touches[0].Position - touches[1].Position).Length() : 0;
    const float before = std::exchange(_apart, apart);
    for (const Touch& touch : touches)
    {
        if (touch.Is == Touch::Phase::Began)
        {
            std::erase_if(_strokes, [&touch](const Stroke& stroke) { return stroke.Finger == touch.Finger; });
            _strokes.push_back(
                {touch.Finger, touch.Position, Clock::RealTime(), Canvas::Find(touch.Position).Object, isAlone});
        }
        const auto stroke = std::find_if(
            _strokes.begin(), _strokes.end(), [&touch](const Stroke& s) { return s.Finger == touch.Finger; });
        if (stroke == _strokes.end())
            continue; // it was there before this one
        stroke->IsAlone &= isAlone;
        if (touch.Is != Touch::Phase::Ended)
            continue;
        const Stroke ended = *stroke;
        _strokes.erase(stroke);
        End(ended, touch.Position);
    }
    // Two fingers on something that lies over this are meant for that.
    const bool isElsewhere = !_strokes.empty()
        && std::ranges::all_of(
            _strokes, [this](const Stroke& stroke) { return stroke.Over && !stroke.Over->IsBelow(GetSceneObject()); });
    if (before > 0 && apart > 0 && apart != before && !isElsewhere)
        OnPinch((apart - before) / Canvas::Scale());
}

void Gestures::End(const Stroke& stroke, Vector2 end)
{
    const Vector2 way = (end - stroke.Start) / Canvas::Scale();
    if (!stroke.IsAlone || way.Length() < Strokes::Shortest || Clock::RealTime() - stroke.Since > double(LongestSwipe))
        return;
    const auto direction = std::abs(way.X) > std::abs(way.Y) ? (way.X < 0 ? Swipe::Way::Left : Swipe::Way::Right)
                                                             : (way.Y < 0 ? Swipe::Way::Down : Swipe::Way::Up);
    OnSwipe({direction, way.Length(), stroke.Over});
}

} // namespace Engine
