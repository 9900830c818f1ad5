#pragma once

#include <array>
#include <cmath>
#include <cstdint>

#include "core/Game.h"

// How one hero of a team stands in a battle, as client and server tell each other. The cool-down belongs to the slot,
// not to the hero.
struct HeroState {
    int32_t heroidx = 0;
    int32_t hp = 0;
    int32_t mp = 0;
    float cool = 0;  // seconds
};
using HeroStates = std::array<HeroState, 3>;

// Packets spell the three out, and carry whole seconds: a half goes to the even one.
template <class Packet> void PutHeroStates(const HeroStates& heroes, Packet& packet) {
    const auto put = [](const HeroState& hero, int32_t& heroidx, int32_t& hp, int32_t& mp, int32_t& cool) {
        heroidx = hero.heroidx;
        hp = hero.hp;
        mp = hero.mp;
        cool = static_cast<int32_t>(std::nearbyint(hero.cool));
    };
    put(heroes[0], packet.heroidx1, packet.HP1, packet.MP1, packet.hero1cool);
    put(heroes[1], packet.heroidx2, packet.HP2, packet.MP2, packet.hero2cool);
    put(heroes[2], packet.heroidx3, packet.HP3, packet.MP3, packet.hero3cool);
}

template <class Packet> HeroStates HeroStatesOf(const Packet& packet) {
    return {{{packet.heroidx1, packet.HP1, packet.MP1, static_cast<float>(packet.hero1cool)},
             {packet.heroidx2, packet.HP2, packet.MP2, static_cast<float>(packet.hero2cool)},
             {packet.heroidx3, packet.HP3, packet.MP3, static_cast<float>(packet.hero3cool)}}};
}
