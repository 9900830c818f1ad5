#pragma once

// Builds the demo scene: every widget of the interface in front of a few lit shapes.
void BuildDemo();
