#include "engine/ClipChannel.hpp"

#include "engine/FieldValue.hpp"

#include <algorithm>
#include <cmath>
#include <deque>

namespace Engine
{

namespace
{

// The nearest object below that is called so; "Panel/Label" also names its parent.
SceneObject* FindBelow(SceneObject* root, std::string_view path)
{
    for (; !path.empty() && root; path.remove_prefix(std::min(path.find('/'), path.size() - 1) + 1))
    {
        const std::string_view name = path.substr(0, path.find('/'));
        std::deque<SceneObject*> waiting(root->Children().begin(), root->Children().end());
        SceneObject* found = name == "." ? root : nullptr;
        for (; !found && !waiting.empty(); waiting.pop_front())
        {
            if (waiting.front()->Name == name)
                found = waiting.front();
            waiting.insert(waiting.end(), waiting.front()->Children().begin(), waiting.front()->Children().end());
        }
        root = found;
    }
    return root;
}

} // namespace

ClipChannel::ClipChannel(SceneObject* root, const Clip::Track& track)
    : _path(track.Object),
      _name(track.Property),
      _object(FindBelow(root, track.Object))
{
    if (!_object)
        track.Source->Fail(root->Name + " has no object " + _path + " below it");

    const size_t dot = _name.find('.');
    if (dot == std::string::npos)
    {
        constexpr std::string_view names[] = {"active", "at", "shift", "size", "rotation", "scale"};
        const auto* known = std::find(std::begin(names), std::end(names), _name);
        if (known == std::end(names) || (_name == "size" && !_object->GetRect()))
            track.Source->Fail("an object has no \"" + _name + "\" that a clip could move");
        _own = Own(known - std::begin(names));
    }
    else
    {
        const ComponentClass* wanted = ComponentClass::Find(_name.substr(0, dot));
        for (Component* component : _object->Components())
            if (wanted && typeid(*component) == wanted->Type())
                _component = component;
        const SceneFields fields = _component ? SceneFields::Of(*_component) : SceneFields();
        const SceneFields::Field* field = fields.Find(_name.substr(dot + 1));
        if (!field)
            track.Source->Fail(_path + " has no " + _name);
        _field = *field;
    }
    _rest = Read();
}

size_t ClipChannel::Count() const
{
    if (_own)
        return *_own == Own::Active ? 1 : *_own == Own::Size ? 2 : 3;
    return _field.Type->GetNumber || _field.Type->Holds == FieldType::Kind::Vector
            || _field.Type->Holds == FieldType::Kind::Colour
        ? size_t(_field.Type->Count)
        : 0;
}

ClipChannel::Numbers ClipChannel::Read() const
{
    Numbers numbers{};
    if (!_own)
    {
        if (_field.Type->GetNumber)
            numbers[0] = float(_field.Type->GetNumber(_field.Place));
        else
            std::copy_n(static_cast<const float*>(_field.Place), Count(), numbers.begin());
        return numbers;
    }

    const Transform* transform = _object->GetTransform();
    const RectTransform* rect = _object->GetRect();
    const auto of = [](Vector3 v) { return Numbers{v.X, v.Y, v.Z, 0}; };
    switch (*_own)
    {
    case Own::Active: return {_object->IsActive() ? 1.0f : 0.0f};
    case Own::At:
    case Own::Shift:
        return rect ? Numbers{rect->AnchoredPosition.X, rect->AnchoredPosition.Y, rect->LocalPosition().Z}
                    : of(transform->LocalPosition());
    case Own::Size: return {rect->Size.X, rect->Size.Y};
    case Own::Rotation: return of(transform->LocalEulerAngles());
    case Own::Scale: return of(transform->LocalScale());
    }
    return numbers;
}

void ClipChannel::WriteOwn(const Numbers& numbers)
{
    Transform* transform = _object->GetTransform();
    RectTransform* rect = _object->GetRect();
    const Vector3 vector{numbers[0], numbers[1], numbers[2]};
    switch (*_own)
    {
    case Own::Active: _object->SetActive(numbers[0] >= 0.5f); break;
    case Own::At:
    case Own::Shift:
        if (!rect || rect->LocalPosition().Z != vector.Z)
            transform->SetLocalPosition(vector);
        if (rect)
            rect->AnchoredPosition = Vector2(vector);
        break;
    case Own::Size: rect->Size = Vector2(vector); break;
    case Own::Rotation: transform->SetLocalEulerAngles(vector); break;
    case Own::Scale: transform->SetLocalScale(vector); break;
    }
}

void ClipChannel::Write(const Numbers& numbers)
{
    if (_own)
        return WriteOwn(numbers);
    if (Read() == numbers)
        return;
    if (_field.Type->SetNumber)
        _field.Type->SetNumber(_field.Place, double(numbers[0]));
    else
        std::copy_n(numbers.begin(), Count(), static_cast<float*>(_field.Place));
    _component->WhenFieldsChanged();
}

bool ClipChannel::IsStep() const
{
    return _own == Own::Active || (!_own && _field.Type->Holds == FieldType::Kind::Flag);
}

ClipChannel::Numbers ClipChannel::Between(const Numbers& from, const Numbers& to, float share) const
{
    if (share >= 1 || IsStep())
        return to;
    Numbers numbers;
    for (size_t i = 0; i < numbers.size(); ++i) // turns take the short way round
        numbers[i] =
            from[i] + (_own == Own::Rotation ? std::remainder(to[i] - from[i], 360.0f) : to[i] - from[i]) * share;
    return numbers;
}

namespace
{

auto KeyAfter(const Clip::Track& track, float time)
{
    return std::upper_bound(track.Keys.begin(), track.Keys.end(), time,
        [](float moment, const Clip::Key& key) { return moment < key.Time; });
}

} // namespace

ClipChannel::Numbers ClipChannel::NumbersAt(const Clip::Track& track, float time) const
{
    const auto numbersOf = [this](const Clip::Key& key)
    {
        Numbers numbers = _rest; // keeps what the key doesn't tell: the depth, two axes of a rotation
        if (key.Numbers.size() == 1 && _own == Own::Rotation)
            numbers[2] = key.Numbers[0];
        else if (key.Numbers.size() == 1 && _own == Own::Scale)
            numbers.fill(key.Numbers[0]);
        else
            std::copy_n(key.Numbers.begin(), std::min(key.Numbers.size(), Count()), numbers.begin());
        for (size_t i = 0; _own == Own::Shift && i < key.Numbers.size(); ++i)
            numbers[i] += _rest[i];
        return numbers;
    };
    const auto after = KeyAfter(track, time);
    const Clip::Key& from = after == track.Keys.begin() ? *after : *(after - 1);
    Numbers numbers = numbersOf(from);
    if (after != track.Keys.begin() && after != track.Keys.end() && !IsStep())
    {
        const Numbers to = numbersOf(*after);
        const float way = Apply(after->Way, (time - from.Time) / (after->Time - from.Time));
        for (size_t i = 0; i < numbers.size(); ++i)
            numbers[i] = Lerp(numbers[i], to[i], way);
    }
    return numbers;
}

void ClipChannel::Mix(const Clip::Track& track, float time, const Share& share)
{
    if (!_object || (!_own && !_component))
        return;
    const auto after = KeyAfter(track, time);
    const Clip::Key& from = after == track.Keys.begin() ? *after : *(after - 1);
    if (_layer == None)
    {
        _value = _rest;
        _next = nullptr;
    }
    if (_layer != share.Layer)
        _below = _value;
    _layer = share.Layer;
    if (from.Numbers.empty() || Count() == 0)
        _next = from.Value;
    else
        _value = Between(_value, Between(_below, NumbersAt(track, time), share.Weight), share.Growth);
}

void ClipChannel::MixNothing(const Share& share) { _value = Between(_value, _below, share.Growth); }

void ClipChannel::Finish()
{
    if (_layer == None)
        return;
    if (!_next)
        Write(_value);
    else if (std::exchange(_written, _next) != _next && !_own && ReadValue(*_field.Type, _field.Place, *_next))
        _component->WhenFieldsChanged();
}

void ClipChannel::Show(const Clip::Track& track, float time)
{
    Begin();
    Mix(track, time, {});
    Finish();
}

void ClipChannel::ShowRest()
{
    _written = nullptr;
    if (_object && (_own || _component) && Count() > 0)
        Write(_rest);
}

} // namespace Engine
