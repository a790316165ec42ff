#pragma once
#include "engine/draw/DrawTarget.hpp"
#include "engine/post/Volume.hpp"

#include <algorithm>
#include <tuple>

namespace Engine
{

// One value of an effect, and how its shader calls it.
template <class Values, class T>
struct PostParameter
{
    const char* Name;
    T Values::* Value;
    float Least = 0, Most = 0; // of a number
};

// What all passes need: a program of the card, and the picture as it was before.
class PostShader
{
public:
    explicit PostShader(const char* fragmentSource) : _source(fragmentSource) {}

    void Begin(Vector2 pixels);
    void Set(const char* name, int value) const;
    void Set(const char* name, float value) const;
    void Set(const char* name, Vector2 value) const;
    void Set(const char* name, const Rect& value) const;
    void Set(const char* name, Colour value) const;
    void Draw() const; // over everything
    void Forget();

private:
    static void CopyPicture(Vector2 pixels);
    int Find(const char* name) const;

    const char* _source;
    unsigned _program = 0;
    static inline std::vector<std::unique_ptr<DrawTarget>> _copies; // one a size; the present one comes last
};

// Draws one effect: a component whose values, which are its base, list the parameters and tell when it is active.
template <class Effect>
class PostPass
{
public:
    using Values = typename Effect::Values;

    static Values Mix(const std::vector<Volume*>& volumes)
    {
        Values mixed;
        for (const Volume* volume : volumes)
            if (const auto effect = volume->Get<Effect>(); effect && effect->IsActiveAndEnabled())
                ForEach([&](const auto& parameter)
                    { Mix(mixed.*parameter.Value, (*effect).*parameter.Value, parameter, volume->Weight); });
        return mixed;
    }

    void Draw(const std::vector<Volume*>& volumes, Vector2 pixels)
    {
        const Values values = Mix(volumes);
        if (!values.IsActive())
            return;
        _shader.Begin(pixels);
        ForEach([&](const auto& parameter) { _shader.Set(parameter.Name, values.*parameter.Value); });
        _shader.Draw();
    }
    void Forget() { _shader.Forget(); }

private:
    template <class F>
    static void ForEach(F&& call)
    {
        std::apply([&](const auto&... parameters) { (call(parameters), ...); }, Values::Parameters());
    }
    template <class T>
    static void Mix(T& mixed, const T& given, const PostParameter<Values, T>& parameter, float weight)
    {
        if (given == Values().*parameter.Value)
            return;
        const float share = std::min(weight, 1.0f);
        if constexpr (std::is_arithmetic_v<T>)
            mixed = T(Lerp(float(mixed), std::clamp(float(given), parameter.Least, parameter.Most), share));
        else if constexpr (std::is_same_v<T, Rect>)
            mixed = {Lerp(mixed.X, given.X, share), Lerp(mixed.Y, given.Y, share),
                Lerp(mixed.Width, given.Width, share), Lerp(mixed.Height, given.Height, share)};
        else if constexpr (std::is_same_v<T, Colour>)
        {
            if (mixed.A == 0) // it grows out of nothing, not out of black
                mixed = {given.R, given.G, given.B, 0};
            mixed = Lerp(mixed, given, share);
        }
        else
            mixed = Lerp(mixed, given, share);
    }

    PostShader _shader{Effect::Shader};
};

} // namespace Engine
