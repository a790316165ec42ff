#include "engine/NodeProperties.hpp"

#include "engine/FieldValue.hpp"

#include <algorithm>

namespace Engine
{

using Shared::Json;

namespace
{

constexpr std::string_view KnownFields[] = {"name", "use", "children", "template", "active", "layer", "tag", "at",
    "rotation", "scale", "size", "anchor", "margin", "pivot"};

struct Anchors
{
    Vector2 Min{0.5f, 0.5f}, Max{0.5f, 0.5f};

    // What doesn't stretch hangs by the side that it is tied to.
    Vector2 Pivot() const { return {Min.X == Max.X ? Min.X : 0.5f, Min.Y == Max.Y ? Min.Y : 0.5f}; }
};

Anchors ReadAnchors(const Json& value)
{
    if (value.Is() == Json::Kind::List)
    {
        const auto shares = ReadFloats(value, 4, 4);
        return {{shares[0], shares[1]}, {shares[2], shares[3]}};
    }
    std::optional<float> x, y;
    bool isStretched = false;
    for (std::string_view rest = value.Text(); !rest.empty();)
    {
        const std::string_view word = rest.substr(0, rest.find(' '));
        rest.remove_prefix(std::min(word.size() + 1, rest.size()));
        if (word == "left" || word == "right")
            x = word == "right";
        else if (word == "bottom" || word == "top")
            y = word == "top";
        else if (word == "stretch")
            isStretched = true;
        else if (word != "middle")
            value.Fail("\"" + value.Text() + "\" is no side: say left, right, top, bottom, middle, stretch");
    }
    const float low = isStretched ? 0 : 0.5f, high = isStretched ? 1 : 0.5f;
    return {{x.value_or(low), y.value_or(low)}, {x.value_or(high), y.value_or(high)}};
}

void ReadMargin(RectTransform& rect, const Json& value)
{
    std::vector<float> margin(4);
    if (value.Is() == Json::Kind::Number)
        std::fill(margin.begin(), margin.end(), float(value.Number()));
    else
        margin = ReadFloats(value, 4, 4);
    const auto [left, top, right, bottom] = std::array{margin[0], margin[1], margin[2], margin[3]};
    // What doesn't stretch has its pivot at the side that it hangs by, and keeps its margin to that side alone.
    rect.AnchoredPosition = {
        left * (1 - rect.Pivot.X) - right * rect.Pivot.X, bottom * (1 - rect.Pivot.Y) - top * rect.Pivot.Y};
    if (rect.AnchorMin.X != rect.AnchorMax.X)
        rect.Size.X = -(left + right);
    if (rect.AnchorMin.Y != rect.AnchorMax.Y)
        rect.Size.Y = -(bottom + top);
}

Vector3 ReadVector(const Json& value, float depth = 0)
{
    auto numbers = ReadFloats(value, 2, 3);
    numbers.resize(3, depth);
    return {numbers[0], numbers[1], numbers[2]};
}

void ReadRect(RectTransform& rect, const Json& node)
{
    if (const Json* anchor = node.Find("anchor"))
    {
        const Anchors anchors = ReadAnchors(*anchor);
        rect.SetAnchors(anchors.Min, anchors.Max);
        rect.Pivot = anchors.Pivot();
        if (anchors.Min.X != anchors.Max.X)
            rect.Size.X = 0;
        if (anchors.Min.Y != anchors.Max.Y)
            rect.Size.Y = 0;
    }
    if (const Json* pivot = node.Find("pivot"))
    {
        if (pivot->Is() == Json::Kind::List)
            rect.Pivot = Vector2(ReadVector(*pivot));
        else
            rect.Pivot = ReadAnchors(*pivot).Pivot();
    }
    if (const Json* size = node.Find("size"))
        rect.Size = Vector2(ReadVector(*size));
    if (const Json* margin = node.Find("margin"))
        ReadMargin(rect, *margin);
}

} // namespace

void ReadProperties(SceneObject* object, const Json& node)
{
    for (const Json& member : node.Items())
        if (const std::string& key = member.Key(); key.empty() || (key.front() >= 'a' && key.front() <= 'z'))
            if (std::find(std::begin(KnownFields), std::end(KnownFields), key) == std::end(KnownFields))
                member.Fail("an object has no \"" + key + "\"");

    if (const Json* active = node.Find("active"))
        object->SetActive(active->Flag());
    if (const Json* layer = node.Find("layer"))
        object->Layer = int(layer->Number());
    if (const Json* tag = node.Find("tag"))
        object->Tag = tag->Text();

    if (node.Find("size") || node.Find("anchor") || node.Find("pivot") || node.Find("margin") || node.Find("Canvas"))
        object->MakeRect();
    RectTransform* rect = object->GetRect();
    if (rect)
        ReadRect(*rect, node);

    Transform* transform = object->GetTransform();
    if (const Json* place = node.Find("at"))
    {
        const Vector3 at = ReadVector(*place);
        if (rect)
            rect->AnchoredPosition = Vector2(at);
        if (!rect || at.Z != 0)
            transform->SetLocalPosition(rect ? rect->LocalPosition() + Vector3(0, 0, at.Z) : at);
    }
    if (const Json* rotation = node.Find("rotation"))
        transform->SetLocalEulerAngles(
            rotation->Is() == Json::Kind::Number ? Vector3(0, 0, float(rotation->Number())) : ReadVector(*rotation));
    if (const Json* scale = node.Find("scale"))
        transform->SetLocalScale(
            scale->Is() == Json::Kind::Number ? One * float(scale->Number()) : ReadVector(*scale, 1));
}

} // namespace Engine
