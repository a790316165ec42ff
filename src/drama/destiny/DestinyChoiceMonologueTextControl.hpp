#pragma once
#include "drama/destiny/DestinyChoicePart.hpp"
#include "ui/text/FontTagResolver.hpp"

namespace App
{

// What somebody says alone, written letter by letter.
class DestinyChoiceMonologueTextControl final : public DestinyChoicePart
{
public:
    void Initialize();
    void SetMessageToUI(const std::string& text) { DestinyChoiceText::Set(_messages, text); }
    void StartMessage(const std::string& message, const Callback<void()>& callback);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_messages, _interval)); }
    Routine Write(Callback<void()> callback);

    std::vector<Handle<Label>> _messages; // all say the same
    float _interval = 0; // seconds a letter; 0: all at once
    FontTagResolver _resolver;
};

} // namespace App
