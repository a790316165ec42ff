/*
 * Chooses the opening film from the best rank among the units and plays it, sometimes with a
 * second one after it. Choose only decides; Play shows the films, and a tap sets the flag that
 * both of them watch.
 */
#include "draws/show/GachaMovie.hpp"

#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(GachaMovie)

namespace
{

constexpr const char* SpecialMovie = "Movie/Gacha/Gacha000013";

const char* GetMoviePath(GachaMovie::MovieType movie)
{
    using enum GachaMovie::MovieType;
    return movie == High  ? "Movie/Gacha/Gacha000012"
        : movie == Middle ? "Movie/Gacha/Gacha000011"
                          : "Movie/Gacha/Gacha000010";
}

} // namespace

GachaMovie::Choice GachaMovie::Choose(const List<Ref<GachaOpenData>>& units, bool fix, IRand& rand)
{
    using enum MovieType;
    int best = 0;
    for (const auto& unit : units)
        best = std::max(best, unit->GetRank());
    const auto draw = [&rand](int percent) { return rand.NextInt(100) < percent; };
    if (fix || best == 0)
        return {Low};
    // Rank 1 gets Middle in 80 of 100 cases and Low in the rest, never the second film.
    if (best == 1)
        return {draw(80) ? Middle : Low};
    // From rank 2 on, High comes in 80 of 100 cases, and 40 of 100 of those add the second film:
    // about 32 in 100 overall. Middle with the second film makes about 2.
    const MovieType movie = draw(80) ? High : Middle;
    return {movie, draw(movie == High ? 40 : 10)};
}

void GachaMovie::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, [this] { _isTapped = true; }});
}

void GachaMovie::WhenDisabled()
{
    for (const auto& screen : {_movieUI, _movieUIOver}) // one that goes with the scene may be gone already
        if (screen)
            screen->Stop();
}

Routine GachaMovie::Play(Choice choice)
{
    co_yield Show(_movieUI, GetMoviePath(choice.Movie));
    // The flag is not reset in between, so a tap during the first film drops the second as well.
    if (choice.IsSpecialMovie && !_isTapped)
        co_yield Show(_movieUIOver, SpecialMovie);
}

Routine GachaMovie::Show(Handle<MovieUI> screen, std::string path)
{
    screen->Play({.ForceMoviePath = std::move(path), .EnableAutoStop = false});
    while (!_isTapped && !screen->IsFinish())
        co_yield Frame();
}

} // namespace App
