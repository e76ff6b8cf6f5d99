Console.WriteLine("Tolva 2");
