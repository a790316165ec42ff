#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// A value between a prefix and a suffix, each of a size of its own: "Lv" and a larger number.
class CombineText final : public QelComponent
{
public:
    struct TextInfo
    {
        bool Enabled = false;
        std::string Text;
        int Parcent = 100; // of the label's size

        void Bind(SceneFields& fields) { fields.BindOptional(NAMED(Enabled, Text, Parcent)); }
    };

    void SetText(const std::string& text, bool prefixOnOff = true, bool suffixOnOff = true);
    static std::string CreateText(const std::string& text, int size);

private:
    void Bind(SceneFields& fields) override { fields.BindOptional(NAMED(_prefix, _suffix, _targetText)); }

    TextInfo _prefix, _suffix;
    Handle<Label> _targetText; // without one that on the same object
};

} // namespace App
