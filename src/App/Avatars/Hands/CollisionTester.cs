/*
 * Writes a log line for each contact and each trigger entered, both by way of Note.
 */
using Mirevo.Engine;
using Mirevo.Engine.Physics;

namespace Mirevo.Avatars.Hands;

/// <summary>Logs what its object touches.</summary>
public sealed class CollisionTester : Component
{
    /// <summary>
    /// The collider is looked up on the other object; if none is found, its place in the line stays
    /// empty.
    /// </summary>
    protected override void OnContact(Contact contact) => Note("Collision", contact.Other, contact.Other.Find<Collider>());

    protected override void OnTriggerEnter(Collider other) => Note("Trigger", other.Object, other);

    private void Note(string kind, SceneObject other, Collider? collider) =>
        Log.Info("Avatars", $"{kind}\t GO: {Object.Name}, Col GO:{other.Name}, Col Collider: {collider}");
}
