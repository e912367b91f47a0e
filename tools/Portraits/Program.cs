/*
 * Takes pictures of the people whose IDs are given, each with the outfits that fit; who cannot be
 * a user gets none.
 */
using Mirevo.People;
using Mirevo.Portraits;

// Without names, everybody has their pictures taken.
using var studio = new Studio();
foreach (var person in AvatarBank.Load().AvatarInfos.Where(info => args.Length == 0 || args.Contains(info.ID)))
{
    studio.Portray(person, [.. OutfitBank_v05.Load().Outfits.Where(outfit => person.CanBeUser && outfit.Fits(person.RigType))]);
    Console.WriteLine(person.ID);
}
return 0;
