#pragma once

struct Content;

// Builds the walkable ground of every map scene that marks some, puts it beside the scene and adds the object
// that loads it.
void AddWalkableGround(Content& content);
