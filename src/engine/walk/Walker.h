#pragma once

#include "engine/walk/WalkMesh.h"

namespace engine {

// Where an agent is on the mesh, and the way that lies before it. It walks from corner to corner without asking
// the mesh, and plans anew only after the mesh changed or something else moved it. All but Follow and Jump need
// it on the ground of the current mesh.
class Walker {
public:
    // Takes up the place of the agent's object if that moved, and any change of the mesh. False off the ground.
    bool Follow(const Vector3& object);
    void NoteObject(const Vector3& object) { seenObject = object; }  // its own move
    bool Jump(const Vector3& point);                                 // false: it stays where it was
    void Slide(const Vector3& offset);
    const Vector3& GetPoint() const { return place->point; }

    const WalkPath& FindPath(const Vector3& to);
    bool SetGoal(const Vector3& to);
    void ForgetGoal() { goal.reset(); }
    bool HasGoal() const { return goal.has_value(); }
    // Answers the level direction in which it went last; zero when it did not move.
    Vector3 Advance(float length);
    const Vector3& GetHeading() const { return heading; }
    float GetDistanceLeft();

private:
    void MoveTo(const std::optional<WalkPlace>& to);
    void Plan();

    std::optional<WalkPlace> place;
    uint64_t meshVersion = 0;
    Vector3 seenObject;

    std::optional<Vector3> goal;
    std::vector<Vector3> ahead;  // the corners, the next one last
    bool isPlanned = false;
    Vector3 heading;

    std::optional<Vector3> asked;  // what `answer` is the path to, from this place
    WalkPath answer;
};

}  // namespace engine
