#pragma once

#include <string>

#include "Synth.h"

// Plays a score of content/standins/music/:
//
//     tempo 84                          beats a minute
//     key D dorian                      or major, minor, phrygian, harmonic, oriental; the ground tone and its steps
//     bar 4                             beats in a bar
//     room 1.2                          seconds that the hall echoes
//     loudness 100                      in percent of what music usually has
//     part A                            what sounds together, until the chords of the part end
//         chords 1 4 5# 1/7             a bar each, by the step they stand on; #: with a raised third; /: half a bar
//         bass  bass   2 60  1-5-       steps from the chord's own tone
//         chord harp   4 30  12345432   tones of the chord from the lowest up; x: three of them together
//         tune  flute  5 50  5--6 5-3#- steps of the key
//         beat  drum   2 50  x..x       any sign is a beat
//     part B A                          has all lines of A, too, but for those that it writes itself
//         tune flute   5 0              without bars: is only left out
//     order A B A
//     once                              has an end, and does not go round
//
// A line names its instrument, octave and loudness, and then its bars, which repeat. The signs of a bar share its time:
// 1 to 9 and on with a, b, c... (8 is the octave), - holds the tone, . is silence, # raises the tone before it.
//
// Throws std::runtime_error when a line makes no sense.
Stereo PlayScore(const std::string& score);
