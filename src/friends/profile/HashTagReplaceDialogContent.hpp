#pragma once
#include "friends/profile/HashTagDialogContent.hpp"

namespace App
{

// Somebody else's tag for the player who has three already: which one goes?
class HashTagReplaceDialogContent final : public HashTagDialogContent
{
public:
    static Routine Ask(std::string hashTag, Callback<void()> onComplete);
    void Initialize(std::string hashTag, Callback<void()> onComplete);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_buttons, _texts, _shadow)); }
    void Select(size_t index);
    List<Text> GetChosen() const override;

    std::vector<Handle<AppButton>> _buttons;
    std::vector<Handle<Label>> _texts;
    std::vector<Handle<SceneObject>> _shadow; // over those that stay
    size_t _selectedIndex = 0;
    std::string _replaceText;
};

} // namespace App
