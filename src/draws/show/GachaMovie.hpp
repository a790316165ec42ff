#pragma once
#include "data/rules/common/IRand.hpp"
#include "dialogs/MovieUI.hpp"
#include "draws/GachaOpenData.hpp"

namespace App
{

// The film with which a draw begins. It hints at what has come.
class GachaMovie final : public QelComponent
{
public:
    enum class MovieType
    {
        Low,
        Middle,
        High
    };
    struct Choice
    {
        MovieType Movie = MovieType::Low;
        bool IsSpecialMovie = false; // a second one follows
    };

    // `fix`: it was settled in advance, and there is nothing to hint at.
    static Choice Choose(const List<Ref<GachaOpenData>>& units, bool fix, IRand& rand);
    Routine Play(Choice choice); // a tap ends it

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_movieUI, _movieUIOver, _touchBlock)); }
    void WhenCreated() override;
    void WhenDisabled() override;
    Routine Show(Handle<MovieUI> screen, std::string path);

    Handle<MovieUI> _movieUI, _movieUIOver;
    Handle<AppButton> _touchBlock;
    bool _isTapped = false;
};

} // namespace App
