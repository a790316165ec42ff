#pragma once
#include "battle/flow/BattleManager.hpp"
#include "tools/fights/Hand.hpp"

namespace App
{

// Plays fights that nobody sees: the flow, the figures and the rules of the game without a picture, in long frames. It
// runs the frames by itself, so it is for programs that do nothing else.
class UnseenFights
{
public:
    enum class Care
    {
        Careless, // on auto: the first skill, whatever comes, all at the same foe
        Untouched, // on auto with the settings of a new player: each at whoever is next; flasks between two fights
        Careful // by hand, and the flask in time
    };
    struct Outcome
    {
        bool IsOver = false; // else it went on for ever
        bool IsWon = false; // or the foes have left
        double Turns = 0; // of each member
    };

    UnseenFights(); // needs the design data
    ~UnseenFights();

    Outcome Play(const Ref<BattleBasicData>& setting, Care care, uint64_t seed, const Hand& hand = {});
    // After a fight: everybody gets that share of their hit points back.
    void Rest(const ClientPartyData& party, double share) const;
    // As on a map: whoever still stands, but has lost half, gets a flask while there is one.
    void Drink(const ClientPartyData& party) const;

private:
    static void TakeFlask(bool isIn);

    Handle<BattleManager> _manager;
    std::map<int64_t, int64_t> _most; // hit points by coat, as of the last fight
};

} // namespace App
