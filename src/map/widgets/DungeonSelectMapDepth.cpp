/*
 * Turns the scroll position of a map into a depth text and runs an animation while the map moves
 * fast. Initialize takes the depth range and the goal's position, then EachFrame reads the scroll
 * view and rewrites the label when the text differs. The label is also the store that GetDepth
 * reads back, so its format has to stay one that can be parsed as a number.
 */
#include "map/widgets/DungeonSelectMapDepth.hpp"

#include "base/Format.hpp"
#include "core/util/SceneObjectExtensions.hpp"
#include "data/queries/map/MstMapRecordExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

#include <charconv>
#include <cmath>

namespace App
{

HOVRA_COMPONENT(DungeonSelectMapDepth)

void DungeonSelectMapDepth::Initialize(int64_t mapId, Handle<ScrollRect> scrollRect, float normalizedGoalPosY)
{
    _scrollRect = scrollRect;
    if (const auto layer = GetWorldLayerRecord(Master(), mapId))
    {
        _startDepth = int32_t(layer->StartDepth);
        _endDepth = int32_t(layer->EndDepth);
        _goalNormalizePosY = normalizedGoalPosY;
    }
    // A layer with neither depth at 1 or more has no sign.
    SetSceneObjectActive(this, _startDepth >= 1 || _endDepth >= 1);
    _contentHeight = scrollRect->Content->GetRect()->GetRect().Height;
    SetDepth();
}

void DungeonSelectMapDepth::EachFrame()
{
    if (!_scrollRect)
        return;
    const float velocity = _scrollRect->Velocity.Y, position = _scrollRect->NormalizedPosition().Y;
    // At either end of the map the sign rests, even if the view still reports speed.
    if (std::abs(velocity) > _velocity && position > 0 && position < 1)
    {
        Play();
        // The same clip runs backwards when the velocity is negative.
        _animation->SetSpeed("Default", velocity > 0 ? 1 : -1);
    }
    else if (_animation->IsPlaying())
        Stop();
    SetDepth();
}

void DungeonSelectMapDepth::SetDepth()
{
    if (std::string text = DepthText(); text != _depth->Text)
        _depth->Text = std::move(text);
}

std::string DungeonSelectMapDepth::DepthText() const
{
    // A map too low to scroll has one depth, that of its start.
    if (_contentHeight <= _minHeight)
        return Format("{0:F2}", {double(_startDepth)});
    const float position = _scrollRect->NormalizedPosition().Y, goal = _goalNormalizePosY;
    // Below the goal the depth is hidden, with a small margin: for a goal of 0.2 this begins under
    // 0.195.
    if (goal > 0 && position < goal - 0.005f)
        return "?????.??";
    // Also keeps the division below from having zero as its divisor.
    if (goal >= 1)
        return "";
    // The top gives the start depth and the goal the end depth. With goal 0.2, position 0.6 and
    // depths 100 to 300, the share is 1 - 0.4 / 0.8 = 0.5, so the text is 200.00.
    const float share = std::clamp(1 - (position - goal) / (1 - goal), 0.0f, 1.0f);
    return Format("{0:F2}", {double(Lerp(float(_startDepth), float(_endDepth), share))});
}

float DungeonSelectMapDepth::GetDepth() const
{
    const std::string& text = _depth->Text;
    float depth = -1;
    // On question marks or an empty text from_chars leaves depth untouched, so -1 comes back.
    std::from_chars(text.data(), text.data() + text.size(), depth);
    return depth;
}

void DungeonSelectMapDepth::Play() { UIUtil::PlaySafe(_animation, "Default"); }
void DungeonSelectMapDepth::Stop() { UIUtil::StopSafe(_animation); }

} // namespace App
