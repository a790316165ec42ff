#pragma once
#include "friends/profile/ProfilePage.hpp"

namespace App
{

// One of a player's tags: profile/HashTagButton.json
class HashTagButton final : public QelComponent
{
public:
    Callback<void(std::string hashTag)> OnTapHashTag, OnTapHashTagReplace; // look for it; take it over
    Callback<void()> OnHashTagEdit;

    void Initialize(ProfileMode mode, int number, const std::string& hashTag); // an empty one is a free place

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<Label> _tagNumberText, _hashTagText;
    Handle<AppButton> _hashTagButton, _hashTagReplaceButton, _hashTagEditButton;
    Handle<SceneObject> _searchIcon; // a tap leads to what others write below the tag
    std::string _hashTag;
};

} // namespace App
